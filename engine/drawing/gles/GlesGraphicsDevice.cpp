/*
 * Draws batches of instanced triangles through OpenGL ES 3. Begin opens a pass on the window or a
 * target, Draw uploads the instances and lets Use and Clip set the state for a call, and End
 * copies a target's smoothed image into its texture. Clip, Use and End read the pass that Begin
 * has kept, so drawing belongs between Begin and End. Textures and meshes are known by their
 * OpenGL names; the lists of targets and meshes hold the further buffers that have to be deleted
 * with them.
 */
#include "engine/drawing/gles/GlesGraphicsDevice.h"

#include <GLES3/gl3.h>
#include <algorithm>
#include <array>
#include <cstddef>

#include "base/Exceptions.h"
#include "engine/drawing/gles/SoftwareRenderer.h"
#include "engine/window/Window.h"

namespace GantryEngine {

namespace {

// One program draws everything: its few differences are cheaper than changing programs. All colours leave it
// multiplied by alpha, so that one way of blending serves both what covers and what only adds light (cover
// 0).
constexpr const char* VERTEX_SHADER = R"(#version 300 es
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 vertexUv;
layout(location = 2) in vec4 vertexColor;
layout(location = 3) in mat4 place;
layout(location = 7) in vec4 color;
layout(location = 8) in vec4 shadowOffset;
uniform mat4 viewProjection;
uniform vec3 light;
uniform bool flattened;
out vec2 uv;
out vec4 tint;
void main() {
  vec4 world = place * vec4(position, 1.0);
  if (flattened) world.xyz = vec3(world.x + shadowOffset.x, shadowOffset.y, world.z + shadowOffset.z);
  gl_Position = viewProjection * world;
  uv = vertexUv;
  tint = vertexColor * color * vec4(light, 1.0);
})";

// The texel's colour is already multiplied by its own alpha, so only the tint's alpha is still
// applied. With a cover of 0 the resulting alpha is 0, the blending keeps the whole background,
// and the colour is added to it. The weights for grey sum to 1, so white stays white.
constexpr const char* FRAGMENT_SHADER = R"(#version 300 es
precision mediump float;
uniform sampler2D picture;
uniform float cover, leastAlpha;
uniform bool grey;
in highp vec2 uv;
in vec4 tint;
out vec4 result;
void main() {
  vec4 texel = texture(picture, uv);
  if (grey) texel.rgb = vec3(dot(texel.rgb, vec3(0.299, 0.587, 0.114)));
  result = vec4(texel.rgb * tint.rgb * tint.a, max(texel.a * tint.a * cover, leastAlpha));
})";

// These are the locations from the vertex shader and must change together with them. The matrix
// takes one location per column, 3 to 6, so the instance's colour follows at 7.
enum Attribute : GLuint { Position, Uv, VertexColor, Place, InstanceColor = Place + 4, ShadowOffset };

unsigned Compile(GLenum kind, const char* source) {
  const unsigned shader = glCreateShader(kind);
  glShaderSource(shader, 1, &source, nullptr);
  glCompileShader(shader);
  GLint good = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
  if (good == 0) {
    std::array<char, 1000> text{};
    glGetShaderInfoLog(shader, text.size(), nullptr, text.data());
    throw Solvane::Exception(std::string("The graphics driver refuses a shader: ") + text.data());
  }
  return shader;
}

// A deleted shader lives on while it is attached, so the parts go away together with the program.
unsigned Link() {
  const unsigned program = glCreateProgram();
  const unsigned parts[] = {Compile(GL_VERTEX_SHADER, VERTEX_SHADER),
                            Compile(GL_FRAGMENT_SHADER, FRAGMENT_SHADER)};
  for (const unsigned part : parts) glAttachShader(program, part);
  glLinkProgram(program);
  for (const unsigned part : parts) glDeleteShader(part);
  GLint good = 0;
  glGetProgramiv(program, GL_LINK_STATUS, &good);
  if (good == 0) {
    std::array<char, 1000> text{};
    glGetProgramInfoLog(program, text.size(), nullptr, text.data());
    throw Solvane::Exception(std::string("The graphics driver refuses to link the shaders: ") + text.data());
  }
  return program;
}

// A bound sampler replaces the filter and wrap settings of the texture, so one texture can repeat
// on surfaces and be clamped in graphics.
unsigned CreateSampler(GLint wrap) {
  unsigned sampler = 0;
  glGenSamplers(1, &sampler);
  glSamplerParameteri(sampler, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
  glSamplerParameteri(sampler, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glSamplerParameteri(sampler, GL_TEXTURE_WRAP_S, wrap);
  glSamplerParameteri(sampler, GL_TEXTURE_WRAP_T, wrap);
  return sampler;
}

// The number of levels is fixed from here on, and UpdateMipmaps asks for it. The new texture stays
// bound and its contents are undefined until written.
unsigned CreateStorage(int width, int height, int levels) {
  unsigned texture = 0;
  glGenTextures(1, &texture);
  glBindTexture(GL_TEXTURE_2D, texture);
  glTexStorage2D(GL_TEXTURE_2D, levels, GL_RGBA8, width, height);
  return texture;
}

/// Shrinks a band of rows from each mipmap level into the next. glGenerateMipmap would redo a whole atlas
/// page for each new glyph.
void UpdateMipmaps(unsigned texture, int width, int height, int firstRow, int endRow) {
  // This may happen in the middle of a pass.
  GLint current = 0;
  glGetIntegerv(GL_FRAMEBUFFER_BINDING, &current);
  // Blits are cut by the scissor rectangle, which belongs to the pass and not to this texture.
  const bool clipping = glIsEnabled(GL_SCISSOR_TEST) == GL_TRUE;
  glDisable(GL_SCISSOR_TEST);
  std::array<unsigned, 2> frames{};
  glGenFramebuffers(2, frames.data());
  glBindFramebuffer(GL_READ_FRAMEBUFFER, frames[0]);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, frames[1]);
  GLint levels = 0;
  // Asks the texture that is bound, not the one passed in: WriteTexture has bound it before.
  glGetTexParameteriv(GL_TEXTURE_2D, GL_TEXTURE_IMMUTABLE_LEVELS, &levels);
  for (int level = 0; level + 1 < levels; ++level) {
    const int nextWidth = std::max(width / 2, 1);
    const int nextHeight = std::max(height / 2, 1);
    // The start rounds down and the end up, so that the band covers every row that was touched:
    // rows 5 to 8, end excluded, become 2 to 4 and then 1 to 2. The bounds matter for odd heights:
    // of 5 rows, row 4 would halve to 2, but the next level has only rows 0 and 1.
    firstRow = std::min(firstRow / 2, nextHeight - 1);
    endRow = std::min((endRow + 1) / 2, nextHeight);
    glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, level);
    glFramebufferTexture2D(GL_DRAW_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, level + 1);
    // Reads the level that the round before has just written, so the levels must go from large to
    // small. The source end is bounded because a level one row high has no second row to read.
    glBlitFramebuffer(0, firstRow * 2, width, std::min(endRow * 2, height), 0, firstRow, nextWidth, endRow,
                      GL_COLOR_BUFFER_BIT, GL_LINEAR);
    width = nextWidth;
    height = nextHeight;
  }
  glBindFramebuffer(GL_FRAMEBUFFER, unsigned(current));
  glDeleteFramebuffers(2, frames.data());
  if (clipping) glEnable(GL_SCISSOR_TEST);
}

// With a buffer bound, OpenGL takes its pointer arguments as offsets in bytes.
const void* At(std::size_t offset) { return reinterpret_cast<const void*>(offset); }

}  // namespace

// Link already calls OpenGL, so a context has to be current before the device is made.
GlesGraphicsDevice::GlesGraphicsDevice(const Window& window) : window(window), program(Link()) {
  GLint current = 0;
  // The window's framebuffer is not number 0 on every platform, so the one bound at the start is
  // remembered.
  glGetIntegerv(GL_FRAMEBUFFER_BINDING, &current);
  windowFrame = unsigned(current);
  viewProjection = glGetUniformLocation(program, "viewProjection");
  light = glGetUniformLocation(program, "light");
  cover = glGetUniformLocation(program, "cover");
  flattened = glGetUniformLocation(program, "flattened");
  leastAlpha = glGetUniformLocation(program, "leastAlpha");
  grey = glGetUniformLocation(program, "grey");
  glGenBuffers(1, &instanceBuffer);
  repeating = CreateSampler(GL_REPEAT);
  clamped = CreateSampler(GL_CLAMP_TO_EDGE);
  // Stands in where a draw call has no texture: multiplying by white changes nothing, and the
  // shader needs no second way.
  white = CreateTexture(1, 1, 1);
  Picture pixel(1, 1);
  pixel.At(0, 0) = 0xFFFFFFFFU;
  WriteTexture(white, pixel, 0, 1);

  // Clockwise corners are the front, as MeshBuilder lays them. This and the settings below hold
  // for the device's whole life; Use merely switches the tests on and off.
  glFrontFace(GL_CW);
  glDepthFunc(GL_LEQUAL);
  // The source is not multiplied by alpha here, because the shader has done that.
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  // A flattened surface passes where the stencil is still 0 and then raises it, so that
  // overlapping shadows darken a pixel once. A fragment that fails the depth test leaves the
  // stencil as it was.
  glStencilFunc(GL_EQUAL, 0, 0xFF);
  glStencilOp(GL_KEEP, GL_KEEP, GL_INCR);
}

// DeleteTexture and DeleteMesh take their entry off the list, which ends the loops. Textures from
// CreateTexture are in no list and are not freed here.
GlesGraphicsDevice::~GlesGraphicsDevice() {
  while (!targets.empty()) DeleteTexture(targets.back().texture);
  while (!meshes.empty()) DeleteMesh(meshes.begin()->first);
  glDeleteTextures(1, &white);
  glDeleteSamplers(1, &repeating);
  glDeleteSamplers(1, &clamped);
  glDeleteBuffers(1, &instanceBuffer);
  glDeleteProgram(program);
}

int GlesGraphicsDevice::GetWidth() const { return window.GetWidth(); }
int GlesGraphicsDevice::GetHeight() const { return window.GetHeight(); }

unsigned GlesGraphicsDevice::CreateTexture(int width, int height, int mipLevels) {
  // A side of 256 gets 9 levels, from 256 down to 1, unless mipLevels stops it earlier.
  int levels = 1;
  while (levels < mipLevels && std::max(width, height) >> levels > 0) ++levels;
  return CreateStorage(width, height, levels);
}

// A target has two framebuffers: passes draw into the smooth one with several samples per pixel,
// and End resolves it into the one that holds the texture. The texture's name stands for the whole
// target.
unsigned GlesGraphicsDevice::CreateTarget(int width, int height) {
  Target target{.width = unsigned(width), .height = unsigned(height)};
  target.texture = CreateStorage(width, height, 1);
  glGenFramebuffers(1, &target.textureFrame);
  glBindFramebuffer(GL_FRAMEBUFFER, target.textureFrame);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, target.texture, 0);

  GLint samples = 0;
  glGetIntegerv(GL_MAX_SAMPLES, &samples);
  // 0 samples make a plain buffer, which spares a software renderer the extra work; the rest of
  // the path stays the same.
  samples = SoftwareRenderer() ? 0 : std::min(samples, 4);
  const auto attach = [&](unsigned& buffer, GLenum format, GLenum attachment) {
    glGenRenderbuffers(1, &buffer);
    glBindRenderbuffer(GL_RENDERBUFFER, buffer);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, width, height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, attachment, GL_RENDERBUFFER, buffer);
  };
  glGenFramebuffers(1, &target.smoothFrame);
  glBindFramebuffer(GL_FRAMEBUFFER, target.smoothFrame);
  // Has to be the format of the texture, since OpenGL ES resolves samples only between equal
  // formats.
  attach(target.color, GL_RGBA8, GL_COLOR_ATTACHMENT0);
  attach(target.depth, GL_DEPTH24_STENCIL8, GL_DEPTH_STENCIL_ATTACHMENT);
  glBindFramebuffer(GL_FRAMEBUFFER, windowFrame);
  targets.push_back(target);
  return target.texture;
}

// The picture is as wide as the texture and holds all its rows; `firstRow` counts in both. A full
// upload has its mipmaps made by the driver, a part of it just in the band that changed.
void GlesGraphicsDevice::WriteTexture(unsigned texture, const Picture& picture, int firstRow, int rows) {
  glBindTexture(GL_TEXTURE_2D, texture);
  glTexSubImage2D(GL_TEXTURE_2D, 0, 0, firstRow, picture.width, rows, GL_RGBA, GL_UNSIGNED_BYTE,
                  &picture.pixels[std::size_t(firstRow) * picture.width]);
  if (rows == picture.height)
    glGenerateMipmap(GL_TEXTURE_2D);
  else
    UpdateMipmaps(texture, picture.width, picture.height, firstRow, firstRow + rows);
  counts.uploadedBytes += std::size_t(rows) * picture.width * 4;
}

void GlesGraphicsDevice::DeleteTexture(unsigned texture) {
  // The pointer leads into the list, so the entry may be erased only after its buffers are
  // deleted.
  if (const Target* target = FindTarget(texture)) {
    glDeleteFramebuffers(1, &target->textureFrame);
    glDeleteFramebuffers(1, &target->smoothFrame);
    glDeleteRenderbuffers(1, &target->color);
    glDeleteRenderbuffers(1, &target->depth);
    std::erase_if(targets, [texture](const Target& known) { return known.texture == texture; });
  }
  glDeleteTextures(1, &texture);
}

// The pointer holds until a target is created or deleted, as the list may then move.
GlesGraphicsDevice::Target* GlesGraphicsDevice::FindTarget(unsigned texture) {
  const auto found = std::ranges::find(targets, texture, &Target::texture);
  return found == targets.end() ? nullptr : &*found;
}

unsigned GlesGraphicsDevice::CreateMesh() {
  unsigned array = 0;
  glGenVertexArrays(1, &array);
  glBindVertexArray(array);
  // The name of the vertex array doubles as the key of the mesh.
  Mesh& mesh = meshes[array];
  glGenBuffers(1, &mesh.vertices);
  glGenBuffers(1, &mesh.indices);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, mesh.indices);
  glBindBuffer(GL_ARRAY_BUFFER, mesh.vertices);
  // An attribute pointer remembers the buffer bound at this moment, so these three are set once.
  // Those of the instances change with the draw call and are set in Draw.
  glVertexAttribPointer(Position, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), At(offsetof(Vertex, position)));
  glVertexAttribPointer(Uv, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), At(offsetof(Vertex, uv)));
  // GL_TRUE maps the bytes 0 to 255 onto 0 to 1.
  glVertexAttribPointer(VertexColor, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex),
                        At(offsetof(Vertex, color)));
  for (GLuint i = Position; i <= ShadowOffset; ++i) {
    glEnableVertexAttribArray(i);
    // Advances the attribute once per instance instead of once per vertex.
    if (i >= Place) glVertexAttribDivisor(i, 1);
  }
  return array;
}

void GlesGraphicsDevice::Bind(unsigned mesh) const {
  glBindVertexArray(mesh);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, meshes.at(mesh).indices);  // some drivers do not keep it in the array
}

void GlesGraphicsDevice::WriteMesh(unsigned mesh, std::span<const Vertex> vertices,
                                   std::span<const std::uint32_t> indices) {
  // The index buffer's binding belongs to the bound vertex array, so without this another mesh
  // could get the indices.
  Bind(mesh);
  glBindBuffer(GL_ARRAY_BUFFER, meshes.at(mesh).vertices);
  // Allocates the buffer anew, so the mesh may grow or shrink from one write to the next.
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size_bytes()), vertices.data(), GL_DYNAMIC_DRAW);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size_bytes()), indices.data(), GL_DYNAMIC_DRAW);
  counts.uploadedBytes += vertices.size_bytes() + indices.size_bytes();
}

void GlesGraphicsDevice::DeleteMesh(unsigned mesh) {
  // A reference into the list: erasing the entry has to come last.
  const Mesh& gone = meshes.at(mesh);
  glDeleteVertexArrays(1, &mesh);
  glDeleteBuffers(1, &gone.vertices);
  glDeleteBuffers(1, &gone.indices);
  meshes.erase(mesh);
}

// Cuts the area down to that of the pass. Areas that do not meet give a size of 0, because OpenGL
// refuses a negative one.
void GlesGraphicsDevice::Clip(const Rect& area) const {
  const int left = int(std::max(area.x, pass.area.x));
  const int bottom = int(std::max(area.y, pass.area.y));
  const int right = int(std::min(area.GetXMax(), pass.area.GetXMax()));
  const int top = int(std::min(area.GetYMax(), pass.area.GetYMax()));
  glScissor(left, bottom, std::max(0, right - left), std::max(0, top - bottom));
}

void GlesGraphicsDevice::Begin(const Pass& next) {
  pass = next;
  const Target* target = FindTarget(pass.target);
  glBindFramebuffer(GL_FRAMEBUFFER, target != nullptr ? target->smoothFrame : windowFrame);
  glViewport(int(pass.area.x), int(pass.area.y), int(pass.area.width), int(pass.area.height));
  glEnable(GL_SCISSOR_TEST);
  // Clearing heeds the scissor rectangle but not the viewport, so this has to come before it to
  // spare the rest of the frame.
  Clip(pass.area);
  if (pass.clearColor) {
    const Color& color = *pass.clearColor;
    // Multiplied by alpha like the colours that the shader writes.
    glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
    glClear(GL_COLOR_BUFFER_BIT);
  }
  if (pass.clearDepth) ClearDepth({});

  glUseProgram(program);
  glUniformMatrix4fv(viewProjection, 1, GL_FALSE, pass.viewProjection.m.data());
  // The next pass can have another ambient light, so Use has to set its uniforms again even for
  // the same shader.
  shader = nullptr;
}

void GlesGraphicsDevice::ClearDepth(const std::optional<Rect>& clip) {
  Clip(clip.value_or(pass.area));
  // glClear leaves the depth alone while writing it is off, as it is after a transparent shader.
  // Since this changes what Use had set, the shader is forgotten below.
  glDepthMask(GL_TRUE);
  glClear(GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
  shader = nullptr;
}

void GlesGraphicsDevice::Use(const Shader& next) {
  // Compared by address, which suits shaders from Shader::Find: they lie in one constant table.
  if (shader == &next) return;
  shader = &next;
  const auto set = [](GLenum what, bool on) { on ? glEnable(what) : glDisable(what); };
  const bool solid = next.blend == Shader::Blend::None;
  set(GL_BLEND, !solid);
  // Blended surfaces are tested against the depth but leave none, so they do not hide what is
  // drawn after them.
  glDepthMask(solid ? GL_TRUE : GL_FALSE);
  set(GL_DEPTH_TEST, !next.graphic);
  set(GL_CULL_FACE, !next.graphic && next.blend != Shader::Blend::Add);
  set(GL_STENCIL_TEST, next.flattened);
  // Read from the pass, hence the reset of the shader in Begin.
  const Color ambient = next.lit ? pass.ambientLight : WHITE;
  glUniform3f(light, ambient.r, ambient.g, ambient.b);
  glUniform1f(cover, next.blend == Shader::Blend::Add ? 0 : 1);
  glUniform1f(leastAlpha, solid ? 1 : 0);  // no holes in the window
  glUniform1i(flattened, next.flattened ? 1 : 0);
  glUniform1i(grey, next.grey ? 1 : 0);
  glBindSampler(0, next.graphic ? clamped : repeating);
}

void GlesGraphicsDevice::Draw(std::span<const DrawCall> calls, std::span<const Instance> instances) {
  Count(calls);
  counts.uploadedBytes += instances.size_bytes();
  // Has to stay bound throughout the loop, because the pointers set there refer to it. Bind
  // changes just the vertex array and the index buffer.
  glBindBuffer(GL_ARRAY_BUFFER, instanceBuffer);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(instances.size_bytes()), instances.data(), GL_STREAM_DRAW);
  for (const DrawCall& call : calls) {
    Use(*call.shader);
    Clip(call.clip.value_or(pass.area));
    glBindTexture(GL_TEXTURE_2D, call.texture != 0 ? call.texture : white);
    Bind(call.mesh);
    // OpenGL ES cannot begin at a later instance: the pointers have to move instead.
    const std::size_t first = std::size_t(call.firstInstance) * sizeof(Instance);
    // A matrix attribute is passed as four vectors, one per column, at neighbouring locations.
    for (GLuint column = 0; column < 4; ++column) {
      glVertexAttribPointer(Place + column, 4, GL_FLOAT, GL_FALSE, sizeof(Instance),
                            At(first + offsetof(Instance, place) + column * sizeof(Vector4)));
    }
    glVertexAttribPointer(InstanceColor, 4, GL_FLOAT, GL_FALSE, sizeof(Instance),
                          At(first + offsetof(Instance, color)));
    glVertexAttribPointer(ShadowOffset, 4, GL_FLOAT, GL_FALSE, sizeof(Instance),
                          At(first + offsetof(Instance, shadowOffset)));
    glDrawElementsInstanced(GL_TRIANGLES, call.indexCount, GL_UNSIGNED_INT,
                            At(std::size_t(call.firstIndex) * sizeof(std::uint32_t)), call.instanceCount);
  }
}

void GlesGraphicsDevice::End() {
  // The blit below would be cut to the last clip.
  glDisable(GL_SCISSOR_TEST);
  if (const Target* target = FindTarget(pass.target)) {
    const auto width = GLint(target->width);
    const auto height = GLint(target->height);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, target->smoothFrame);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, target->textureFrame);
    // Merges the samples of a pixel into one colour. Until then the target's texture shows its
    // former contents.
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    glBindFramebuffer(GL_FRAMEBUFFER, windowFrame);
  }
}

Picture GlesGraphicsDevice::Read(unsigned target, int width, int height) {
  // What was drawn smoothly has to be copied into a plain texture first. Targets have theirs already.
  const bool window = FindTarget(target) == nullptr;
  // Creating a target can move the list, so the code below looks the entry up again instead of
  // keeping a pointer.
  const unsigned plain = window ? CreateTarget(width, height) : target;
  if (window) {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, windowFrame);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, FindTarget(plain)->textureFrame);
    // Needs the scissor test off, as End leaves it, so reading belongs after a pass and not inside
    // it.
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
  }
  glBindFramebuffer(GL_FRAMEBUFFER, FindTarget(plain)->textureFrame);
  Picture picture(width, height);
  // OpenGL gives the lowest row first and red, green, blue, alpha as bytes, which is the layout of
  // Picture.
  glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
  glBindFramebuffer(GL_FRAMEBUFFER, windowFrame);
  if (window) DeleteTexture(plain);
  return picture;
}

}  // namespace GantryEngine
