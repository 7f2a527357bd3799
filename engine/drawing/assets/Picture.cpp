/*
 * Loads PNG and SVG files into pixels in memory and saves them as PNG, with Cairo and librsvg
 * doing the decoding and drawing. Both loaders end with a Cairo surface in one fixed format, which
 * FromSurface copies while it turns the rows upside down and swaps red and blue; SavePng goes the
 * same way back. A Picture owns its pixels through a plain span, so its constructors, assignment
 * and destructor have to manage the memory by hand.
 */
#include "engine/drawing/assets/Picture.h"

#include <algorithm>
#include <cairo.h>
#include <cmath>
#include <cstdlib>
#include <librsvg/rsvg.h>
#include <memory>
#include <utility>

#include "base/Exceptions.h"

namespace GantryEngine {

namespace {

using Surface = std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)>;
using Context = std::unique_ptr<cairo_t, decltype(&cairo_destroy)>;

constexpr int LARGEST_SIDE = 8192;
// Also the message for any failed check in LoadSvg that comes without an error from the library.
constexpr const char* NO_SIZE = "the svg tag needs a width and a height in pixels, up to 8192";

// This format holds 32 bits per pixel with the colours multiplied by alpha, as Picture does, so
// the copies need no conversion of alpha. A new surface is transparent.
Surface NewSurface(int width, int height) {
  return {cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), cairo_surface_destroy};
}

/// Cairo keeps blue and red the other way round, and the top row first. The same step leads back.
std::uint32_t Swapped(std::uint32_t pixel) {
  // Opaque red is 0xFFFF0000 in Cairo and becomes 0xFF0000FF; alpha and green stay where they are.
  return (pixel & 0xFF00FF00U) | (pixel & 0xFFU) << 16 | (pixel >> 16 & 0xFFU);
}

// Visits Picture's rows from the lowest up: with a height of 3, y = 0 is Cairo's row 2. The stride
// counts bytes and may be larger than a row's pixels, so it must come from Cairo.
template <class F>
void ForEachRow(const Surface& surface, int height, F visit) {
  const int stride = cairo_image_surface_get_stride(surface.get());
  unsigned char* const top = cairo_image_surface_get_data(surface.get());
  for (int y = 0; y < height; ++y)
    visit(y, reinterpret_cast<std::uint32_t*>(top + std::size_t(height - 1 - y) * stride));
}

Picture FromSurface(const Surface& surface, int width, int height) {
  // Cairo may hold back drawing until it is flushed, and the pixels are read directly below.
  cairo_surface_flush(surface.get());
  Picture picture(width, height);
  ForEachRow(surface, height, [&](int y, const std::uint32_t* row) {
    std::transform(row, row + width, &picture.At(0, y), Swapped);
  });
  return picture;
}

Picture LoadPng(const std::string& file) {
  const Surface source{cairo_image_surface_create_from_png(file.c_str()), cairo_surface_destroy};
  // Cairo returns a surface even on failure, so the status has to be asked before the size is
  // used.
  const auto status = cairo_surface_status(source.get());
  if (status == CAIRO_STATUS_FILE_NOT_FOUND)
    throw Solvane::Exception(file + ": " + cairo_status_to_string(status));
  // Cairo takes whatever is wrong inside a file for a lack of memory or an error while reading.
  if (status != CAIRO_STATUS_SUCCESS) throw Solvane::Exception(file + ": this is no PNG, or a damaged one");
  // Painting brings every kind of PNG into one form.
  const int width = cairo_image_surface_get_width(source.get());
  const int height = cairo_image_surface_get_height(source.get());
  const Surface surface = NewSurface(width, height);
  const Context context{cairo_create(surface.get()), cairo_destroy};
  cairo_set_source_surface(context.get(), source.get(), 0, 0);
  cairo_paint(context.get());
  return FromSurface(surface, width, height);
}

Picture LoadSvg(const std::string& file, float density) {
  const auto check = [&file](bool good, GError* error) {
    if (good) return;
    const std::string message = file + ": " + (error != nullptr ? error->message : NO_SIZE);
    // The message is copied before this frees the error it came from.
    g_clear_error(&error);
    throw Solvane::Exception(message);
  };
  GError* error = nullptr;
  const std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> handle{
      rsvg_handle_new_from_file(file.c_str(), &error), g_object_unref};
  check(handle != nullptr, error);
  double width = 0;
  double height = 0;
  check(rsvg_handle_get_intrinsic_size_in_pixels(handle.get(), &width, &height) != 0, nullptr);
  // Rounds up so that no part of a pixel is lost: a width of 10.3 at density 2 becomes 21 pixels.
  const double pixelWidth = std::ceil(width * density);
  const double pixelHeight = std::ceil(height * density);
  // Compared as doubles, before the conversion to int could overflow; a size that is not a number
  // fails here too.
  check(pixelWidth >= 1 && pixelHeight >= 1 && pixelWidth <= LARGEST_SIDE && pixelHeight <= LARGEST_SIDE,
        nullptr);

  const Surface surface = NewSurface(int(pixelWidth), int(pixelHeight));
  const Context context{cairo_create(surface.get()), cairo_destroy};
  const RsvgRectangle area{0, 0, pixelWidth, pixelHeight};
  check(rsvg_handle_render_document(handle.get(), context.get(), &area, &error) != 0, error);
  return FromSurface(surface, int(pixelWidth), int(pixelHeight));
}

}  // namespace

Picture::Picture(int width, int height) : width(width), height(height) {
  // Widened before multiplying, because a large picture can have more pixels than an int can
  // count.
  const std::size_t count = std::size_t(width) * height;
  if (count == 0) return;
  // calloc can give large blocks as untouched zero pages; the destructor must release them with
  // free.
  auto* zeroes = static_cast<std::uint32_t*>(std::calloc(count, sizeof(std::uint32_t)));
  if (zeroes == nullptr) throw std::bad_alloc();
  pixels = {zeroes, count};
}

Picture::Picture(const Picture& other) : Picture(other.width, other.height) {
  std::copy_n(other.pixels.data(), pixels.size(), pixels.data());
}

// Leaves the other picture empty with a null span, so that its destructor does not free the pixels
// taken over.
Picture::Picture(Picture&& other) noexcept
    : width(std::exchange(other.width, 0)),
      height(std::exchange(other.height, 0)),
      pixels(std::exchange(other.pixels, {})) {}

// The parameter is already a copy or a moved picture. After the swap it holds the old pixels and
// frees them when it goes, which also makes self-assignment work.
Picture& Picture::operator=(Picture other) noexcept {
  width = other.width;
  height = other.height;
  std::swap(pixels, other.pixels);
  return *this;
}

Picture::~Picture() { std::free(pixels.data()); }

Picture Picture::Load(const std::string& file, float density) {
  // The ending is compared with its case, and a PNG ignores the density.
  return file.ends_with(".svg") ? LoadSvg(file, density) : LoadPng(file);
}

void Picture::SavePng(const std::string& file) const {
  const Surface surface = NewSurface(width, height);
  cairo_surface_flush(surface.get());
  ForEachRow(surface, height,
             [&](int y, std::uint32_t* row) { std::transform(&At(0, y), &At(0, y) + width, row, Swapped); });
  // Cairo has to be told that its pixels were changed behind its back before it reads them again.
  cairo_surface_mark_dirty(surface.get());
  if (const auto status = cairo_surface_write_to_png(surface.get(), file.c_str());
      status != CAIRO_STATUS_SUCCESS)
    throw Solvane::Exception(file + ": " + cairo_status_to_string(status));
}

// The colours come out as stored, multiplied by alpha: half-transparent white gives about 0.5 in
// all four channels.
Color Picture::GetColor(int x, int y) const {
  const std::uint32_t pixel = At(x, y);
  const auto channel = [pixel](int shift) { return float(pixel >> shift & 0xFFU) / 255; };
  return {channel(0), channel(8), channel(16), channel(24)};
}

}  // namespace GantryEngine
