/*
 * Checks how files on disk become pictures, textures, materials and meshes, down to the exact
 * wording of the complaints about bad ones. The fixture gives its tests a fresh temporary folder
 * with an SVG icon in it; a test writes further files there, loads them directly or through
 * Resources, and compares pixels, properties or messages. The mesh tests need no folder: they hand
 * JSON to ReadMesh and judge the result by geometry, from the direction or the enclosed volume of
 * its triangles.
 */
#include <filesystem>
#include <fstream>
#include <functional>
#include <nlohmann/json.hpp>
#include <random>

#include "base/Exceptions.h"
#include "engine/drawing/DrawingResources.h"
#include "engine/drawing/assets/Material.h"
#include "engine/drawing/assets/MeshReader.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Host.h"

using namespace GantryEngine;

namespace {

/// What an action complains of.
std::string GetError(const std::function<void()>& action) {
  try {
    action();
    // Empty text stands for no exception. Exceptions of other types pass through and fail the
    // calling test.
    return "";
  } catch (const Solvane::Exception& error) {
    return error.what();
  }
}

class DrawingResourcesTest : public testing::Test {
protected:
  DrawingResourcesTest() {
    std::filesystem::create_directories(folder);
    Write("Icon.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="8" height="4">
                           <rect width="8" height="2" fill="#f00"/><rect y="2" width="4" height="2" fill="#00f" opacity="0.5"/>
                         </svg>)");
  }
  ~DrawingResourcesTest() override { std::filesystem::remove_all(folder); }

  void Write(const std::string& name, const std::string& text) const { std::ofstream(folder / name) << text; }

  // The random number keeps programs that run at the same time out of each other's files, which
  // matters because the destructor deletes the whole folder.
  const std::filesystem::path folder =
      std::filesystem::temp_directory_path() / ("drawing-" + std::to_string(std::random_device{}()));
};

TEST_F(DrawingResourcesTest, PicturesComeFromShapesAndPixels) {
  const Picture picture = Picture::Load((folder / "Icon.svg").string(), 3);
  picture.SavePng((folder / "Copy.png").string());
  const Picture copy = Picture::Load((folder / "Copy.png").string());
  for (const Picture* shown : {&picture, &copy}) {
    ASSERT_EQ(shown->width, 24);
    ASSERT_EQ(shown->height, 12);
    // Rows count from the bottom, while y counts down in an SVG. At a scale of 3, row 11 lies in
    // the red stripe, and row 0 in the lower half, where blue covers columns 0 to 11 and leaves
    // column 23 empty.
    EXPECT_EQ(shown->GetColor(23, 11), (Color{1, 0, 0, 1})) << "the top";
    // Full blue at an opacity of 0.5 reads as 0.5, not 1: the colour comes multiplied by its
    // alpha, and saving and loading must keep that.
    EXPECT_NEAR(shown->GetColor(0, 0).b, 0.5F, 0.01F);
    EXPECT_NEAR(shown->GetColor(0, 0).a, 0.5F, 0.01F);
    EXPECT_EQ(shown->At(23, 0), 0U) << "nothing is there";
  }
  // The space after \xE0 is needed: a hex escape takes in all hex digits that follow, and the
  // letter a is one.
  Write("Photo.png", "\xFF\xD8\xFF\xE0 a JPEG");
  Write("Empty.png", "");
  Write("Endless.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8"/>)");
  const std::pair<const char*, const char*> mistakes[] = {
      {"Photo.png", "this is no PNG, or a damaged one"},
      {"Empty.png", "this is no PNG, or a damaged one"},
      {"Endless.svg", "the svg tag needs a width and a height in pixels, up to 8192"},
      {"None.png", "file not found"}};
  for (const auto& [file, error] : mistakes) {
    const std::string path = (folder / file).string();
    EXPECT_EQ(GetError([&path] { Picture::Load(path); }), path + ": " + error);
  }
  EXPECT_THROW(Picture::Load((folder / "None.svg").string()), Solvane::Exception);
}

TEST_F(DrawingResourcesTest, AMaterialDoesWithoutWhatIsMissing) {
  Write("Good.material",
        R"({"shader": "Shadow", "_Color": "#0008", "_ShadowOffset": [1, 2, 3, 0], "renderQueue": 7})");
  // Four mistakes in one file: each is logged, in the order of the entries, and the material is
  // loaded all the same. The third message names Solid, the shader that takes the place of the
  // unknown one.
  Write("Bad.material", R"({"shader": "Sold", "_MainTex": "None", "_Colour": "#FFF", "_Color": "red"})");
  Host host;
  auto& resources = host.Add(std::make_unique<Resources>(folder));
  AddDrawingKinds(resources, 3840);

  const auto good = resources.Load<Material>("Good");
  EXPECT_EQ(good->GetVector("_ShadowOffset"), (Vector4{1, 2, 3, 0}));
  EXPECT_EQ(good->GetRenderQueue(), 7);
  // The icon is 8 pixels wide, and 3840 is twice 1920, so it is drawn at 16 instead of being
  // stretched later.
  EXPECT_EQ(resources.Load<Texture>("Icon")->GetWidth(), 16) << "on a display of twice the height";

  std::vector<std::string> errors;
  // Messages of any level are collected, so the comparison below also shows that nothing else was
  // logged. Listening starts after the good material was loaded.
  const Subscription listening =
      GetLog().onMessage.Subscribe([&](LogLevel, const std::string& message) { errors.push_back(message); });
  EXPECT_TRUE(resources.Load<Material>("Bad"));
  EXPECT_EQ(errors,
            (std::vector<std::string>{
                "Bad.material: there is no shader Sold", "Bad.material: there is no picture None",
                "Bad.material: the shader Solid has no property _Colour", "Bad.material: red is no colour"}));
}

TEST(MeshReader, BuildsClosedBodies) {
  // Seen from its middle, every face of a closed body looks away; mirrored ones, too.
  const char* const bodies[] = {
      R"({"box": [1, 2, 3], "bevel": 0.1})", R"({"box": [1, 1, 1]})", R"({"ball": 1, "sides": 9})",
      R"({"plate": [[0, 1], [1, -1], [-1, -1]], "height": 1, "bevel": 0.1, "at": [0, -0.5, 0]})"};
  for (const std::string body : bodies) {
    for (const std::string scale : {"1", "-1"}) {
      Json document = Json::parse(R"({"bodies": [)" + body + "]}");
      // A scale of -1 along x mirrors the body, which would turn its triangles inside out unless
      // their corners were reordered.
      document["bodies"][0]["scale"] = {std::stoi(scale), 1, 1};
      const auto mesh = ReadMesh(document, "Body");
      const auto& corners = mesh->GetVertices();
      const auto& triangles = mesh->GetTriangles();
      for (std::size_t i = 0; i < triangles.size(); i += 3) {
        const Vector3 a = corners[triangles[i]];
        const Vector3 out = Vector3::Cross(corners[triangles[i + 1]] - a, corners[triangles[i + 2]] - a);
        // The cross product is the triangle's normal, and a leads from the origin to its plane;
        // both point the same way if the origin is behind the face. Zero is allowed, since a
        // triangle without area has no normal.
        EXPECT_GE(Vector3::Dot(out, a), 0) << body << scale << ", triangle " << i / 3;
      }
    }
  }
}

// Measures the rim, part 1, by its volume. The rim widens the body after scaling: the ball of
// radius 0.5, scaled by 2, 1 and 4, gets half axes of 1.1, 0.6 and 2.1, and with four sides it is
// an octahedron of 4/3 times their product. The texts in the table lack their closing brace so
// that part and rim can be appended.
TEST(MeshReader, RimsAreWiderAndInsideOut) {
  // Balls and turned bodies with four sides are square seen from above.
  const std::pair<const char*, float> bodies[] = {
      {R"({"plate": [[-1, 1], [1, 1], [1, -1], [-1, -1]], "height": 1, "at": [3, 0, 0])",
       2.2F * 2.2F * 1.08F},
      {R"({"turned": [[0.5, 0], [0.5, 2]], "sides": 4)", 2 * 0.6F * 0.6F * 2.2F},
      {R"({"turned": [[1, 0], [2, 0], [2, 1], [1, 1], [1, 0]], "sides": 4)",
       2 * (2.1F * 2.1F - 0.9F * 0.9F) * 1.2F},
      {R"({"ball": 0.5, "sides": 4, "scale": [-2, 1, 4])", 4 / 3.0F * 1.1F * 0.6F * 2.1F}};
  for (const auto& [body, volume] : bodies) {
    const auto mesh = ReadMesh(
        Json::parse(R"({"bodies": [)" + std::string(body) + R"(, "part": 0, "rim": 0.1}]})"), "Body");
    ASSERT_EQ(mesh->GetPartCount(), 2) << body;
    const auto& corners = mesh->GetVertices();
    const auto& triangles = mesh->GetTriangles(1);
    float sum = 0;
    for (std::size_t i = 0; i < triangles.size(); i += 3) {
      const Vector3 across = Vector3::Cross(corners[triangles[i + 1]], corners[triangles[i + 2]]);
      // The signed volume of the tetrahedron between the triangle and the origin. Over a closed
      // surface these add up to its volume wherever it stands, and to the negative volume when the
      // faces look inwards.
      sum += Vector3::Dot(corners[triangles[i]], across) / 6;
    }
    EXPECT_NEAR(sum, -volume, 1e-4F) << body;
  }
  for (const std::string line : {"[]", "[[1, 0]]"}) {
    const auto mesh = ReadMesh(Json::parse(R"({"bodies": [{"rim": 0.1, "turned": )" + line + "}]}"), "Body");
    EXPECT_TRUE(mesh->GetVertices().empty()) << line << " encloses nothing";
  }
}

// The first body is in order and the second is not, so the message must say 2: bodies are counted
// from 1 there.
TEST(MeshReader, NamesTheBodyAtFault) {
  const std::pair<const char*, const char*> mistakes[] = {{R"("color": "red")", "red is no colour"},
                                                          {R"("colour": "#F00")", "there is no key colour"},
                                                          {R"("part": -1)", "parts are counted from 0"}};
  for (const auto& [entry, error] : mistakes) {
    const Json document =
        Json::parse(R"({"bodies": [{"ball": 1}, {"ball": 1, )" + std::string(entry) + "}]}");
    EXPECT_EQ(GetError([&document] { ReadMesh(document, "Ship"); }),
              "Mesh Ship, body 2: " + std::string(error));
  }
}

}  // namespace
