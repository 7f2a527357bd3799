/*
 * Checks tweens and mesh effects by their numbers instead of by looking at a picture. The tween
 * tests either sample a curve directly or run frames of known length and read the factor that
 * results. The effect tests build a plain white quad, hand it straight to the effect and examine
 * the vertices and indices that come back, so nothing has to be drawn. A fresh node per test
 * carries the components.
 */
#include "engine/ui/RawImage.h"
#include "tests/ui/framework/UITest.h"
#include "ui/framework/effects/MeshBounds.h"
#include "ui/framework/effects/TessellationVertexEffect.h"
#include "ui/framework/effects/Triangulator.h"
#include "ui/framework/effects/UIGradient.h"
#include "ui/framework/effects/UIImageExtended.h"
#include "ui/framework/effects/UIMeshMask.h"
#include "ui/framework/effects/UIStroke.h"
#include "ui/framework/tweens/Tweeners.h"

namespace Solvane {
namespace {

class TweensAndEffectsTest : public UITest {
protected:
  static CanvasMesh MakeQuad(Rect place = {0, 0, 100, 50}) {
    CanvasMesh mesh;
    AddQuad(mesh, place, {0, 0, 1, 1}, {255, 255, 255, 255});
    return mesh;
  }

  const Ref<SceneNode> node = SceneNode::Create("Node");
};

TEST_F(TweensAndEffectsTest, EasesHaveTheirShapes) {
  using enum Tweener::Method;
  const auto tween = node->AddComponent<TweenPosition>();
  tween->to = {1, 0, 0};
  // The target is 1 along x, so x reads as the eased fraction itself. At 0.5 EaseIn gives 1 -
  // sin(45°) = 0.2929, and the steeper curve squares it to 0.0858. The steeper EaseOut mirrors
  // that: 1 - 0.0858 = 0.9142.
  const struct {
    Tweener::Method method;
    bool steeper;
    float at, value;
  } rows[] = {{Linear, false, 0.3F, 0.3F},        {EaseIn, false, 0.5F, 0.2929F},
              {EaseIn, true, 0.5F, 0.0858F},      {EaseOut, true, 0.5F, 0.9142F},
              {EaseInOut, false, 0.25F, 0.0908F}, {EaseInOut, true, 0.25F, 0.0165F},
              {BounceIn, false, 0.5F, 0.7656F},   {BounceOut, false, 0.5F, 0.2344F}};
  for (const auto& row : rows) {
    tween->playMethod = row.method;
    tween->steeperCurves = row.steeper;
    tween->Sample(row.at, false);
    EXPECT_NEAR(tween->GetValue().x, row.value, 1e-3) << EnumText(row.method);
  }
}

TEST_F(TweensAndEffectsTest, TweensEndWrapOrTurnRound) {
  const auto tween = TweenScale::Begin(*node, 0.2F, {3, 3, 3});
  tween->delay = 0.2F;
  // Still within the delay of 0.2 s, so the scale has not moved. The next pass brings the total to
  // 0.5 s, past delay and duration together, and the tween has switched itself off.
  Pass(0.15);
  EXPECT_EQ(tween->GetValue().x, 1);
  Pass(0.35);
  EXPECT_TRUE(tween->GetValue().x == 3 && !tween->Enabled());

  tween->delay = 0;
  for (const auto style : {Tweener::Style::Loop, Tweener::Style::PingPong}) {
    tween->playStyle = style;
    tween->SetTweenFactor(0);
    tween->SetEnabled(true);
    // A frame of 0.25 s is 1.25 times the duration of 0.2 s. Loop wraps the surplus to 0.25, while
    // PingPong turns round at 1 and comes back to 0.75.
    host.RunFrame(0.25F);
    EXPECT_NEAR(tween->GetTweenFactor(), style == Tweener::Style::Loop ? 0.25 : 0.75, 1e-4);
  }
  // The rate is 1 / 0.2 = 5, negative because PingPong has just turned round. In that direction
  // the beginning is the far end, hence the scale of 3 below.
  EXPECT_EQ(tween->GetAmountPerDelta(), -5);
  tween->ResetToBeginning();
  EXPECT_EQ(tween->GetValue().x, 3);

  tween->playStyle = Tweener::Style::Loop;
  tween->SetTweenFactor(0);
  // Running backwards from 0 gives -1.25, which wraps to 0.75.
  host.RunFrame(0.25F);
  EXPECT_NEAR(tween->GetTweenFactor(), 0.75, 1e-4) << "in reverse";
}

TEST_F(TweensAndEffectsTest, AnOutlineLiesBehindItsGraphic) {
  using enum UIStroke::SmoothnessPrecision;
  const auto stroke = node->AddComponent<UIStroke>();
  stroke->SetEffectDistance(2);
  // A quad takes 6 indices, so 30 means four shifted copies and the original. The names don't give
  // the number of copies: x16 makes 12 and x24 makes 16.
  for (const auto& row : {std::pair{x4, 30U}, {x8, 54U}, {x16, 78U}, {x24, 102U}}) {
    stroke->SetSmoothness(row.first);
    CanvasMesh mesh = MakeQuad();
    stroke->ModifyMesh(mesh);
    EXPECT_EQ(mesh.indices.size(), row.second);
    // The distance of 2 is added on both sides: 100 + 2 + 2.
    EXPECT_NEAR(GetMeshBounds(mesh.vertices).width, 104, 1e-3);
    // What comes first in the mesh is drawn first, so the dark copies must precede the white
    // original.
    EXPECT_EQ(mesh.vertices.front().color, (Color32{0, 0, 0, 127}));
    EXPECT_EQ(mesh.vertices.back().color.r, 255);
  }
}

TEST_F(TweensAndEffectsTest, AGradientColoursTheCellsOfATessellation) {
  const auto grid = node->AddComponent<TessellationVertexEffect>();
  const auto gradient = node->AddComponent<UIGradient>();
  CanvasMesh mesh = MakeQuad();
  grid->ModifyMesh(mesh);
  gradient->ModifyMesh(mesh);
  ASSERT_EQ(mesh.vertices.size(), 20U);
  // The gradient runs from black at x = 0 to white at x = 100, so x = 40 should read 102. The
  // tolerance covers rounding to whole bytes.
  for (const Vertex& vertex : mesh.vertices) EXPECT_NEAR(vertex.color.r, vertex.position.x * 2.55, 1.01);

  // A quad without width leaves no range to spread the gradient over; it must still yield a
  // colour, that of the gradient's start.
  CanvasMesh line = MakeQuad({0, 0, 0, 50});
  gradient->ModifyMesh(line);
  EXPECT_EQ(line.vertices[0].color, (Color32{0, 0, 0, 255}));
  CanvasMesh diamond;
  // Corners that don't line up with the axes. Cells laid over the bounding box would reach (1, 1),
  // 1.41 from the middle, whereas points within the diamond stay within 1.
  AddQuad(diamond, {{{0, 1, 0}, {}}, {{1, 0, 0}, {}}, {{0, -1, 0}, {}}, {{-1, 0, 0}, {}}});
  grid->ModifyMesh(diamond);
  for (const Vertex& vertex : diamond.vertices) EXPECT_LE(vertex.position.GetMagnitude(), 1.01);
}

TEST_F(TweensAndEffectsTest, CornersAreBlendedWithinTheirQuad) {
  const auto blend = [](auto v0, auto v1, auto v2, auto v3) {
    return TessellationVertexEffect::Bilerp(v0, v1, v2, v3, 0.25F, 2);  // the second is held down to 1
  };
  // With the second factor at 1, what counts is the edge from v1 to v2: 4 + 0.25 * (8 - 4) = 5.
  // The 100 in v3 must not show.
  EXPECT_EQ(blend(0.0F, 4.0F, 8.0F, 100.0F), 5);
  EXPECT_EQ(blend(Vector2{}, Vector2{4, 0}, Vector2{8, 8}, Vector2{}), (Vector2{5, 2}));
  EXPECT_EQ(blend(Vector3{}, Vector3{4, 0, 1}, Vector3{8, 8, 1}, Vector3{}), (Vector3{5, 2, 1}));
  EXPECT_EQ(blend(Vector4{}, Vector4{4, 0, 1, 0}, Vector4{8, 8, 1, 4}, Vector4{}), (Vector4{5, 2, 1, 1}));
  EXPECT_EQ(blend(Color{}, Color{0.5F, 0, 1, 0}, Color{1, 1, 1, 1}, Color{}),
            (Color{0.625F, 0.25F, 1, 0.25F}));
}

TEST_F(TweensAndEffectsTest, AMirroredImageKeepsItsBounds) {
  const auto image = node->AddComponent<UIImageExtended>();
  image->SetMirrorHorizontal(true);
  image->SetMirrorVertical(true);
  CanvasMesh mesh = MakeQuad();
  image->UpdateMirror(mesh);
  // Each mirror doubles the quads, from 1 to 2 to 4, at 6 indices apiece. The first is squeezed
  // into a quarter of the rect so that the whole keeps its size.
  EXPECT_EQ(mesh.indices.size(), 24U);
  EXPECT_EQ(GetMeshBounds(mesh.vertices), (Rect{0, 0, 100, 50}));
  EXPECT_EQ(GetMeshBounds({mesh.vertices.begin(), mesh.vertices.begin() + 4}), (Rect{0, 25, 50, 25}));
}

TEST_F(TweensAndEffectsTest, AMaskIsItsPolygonsEars) {
  node->AddComponent<RawImage>();
  const auto mask = node->AddComponent<UIMeshMask>();
  EXPECT_EQ(Triangulator(mask->vertices).Triangulate(), (std::vector{0, 1, 2, 2, 3, 0}));
  // Five corners with a notch make 5 - 2 = 3 triangles. Two points are no polygon, and the count
  // is that of a plain quad. Three points on one line enclose no area and give none.
  for (const auto& row :
       {std::pair<std::vector<Vector2>, int>{{{0, 0}, {1, 0}, {1, 1}, {0.5F, 0.2F}, {0, 1}}, 3},
        {{{0, 0}, {1, 1}}, 2},
        {{{0, 0}, {0.5F, 0.5F}, {1, 1}}, 0}}) {
    mask->vertices = row.first;
    CanvasMesh mesh = MakeQuad();
    mask->ModifyMesh(mesh);
    EXPECT_EQ(mask->GetTrisCount(), row.second);
  }
}

}  // namespace
}  // namespace Solvane
