#pragma once

#include "engine/ui/Graphic.h"
#include "ui/common/Namespaces.h"

namespace Game {

/// A turning ball that fills its rectangle, wrapped in a map of longitude and latitude. It is a graphic and
/// no model, so that it fades and darkens with the canvas groups and buttons around it.
class Globe final : public Graphic {
public:
  static void Describe(Class<Globe>& c);

  void OnUpdate() override;

protected:
  void BuildMesh(CanvasMesh& built) override;
  Ref<Texture> GetTexture() const override { return texture; }

private:
  Ref<Texture> texture;
  float tilt = 0;  // degrees by which the north pole leans towards the viewer
  float secondsPerTurn = 60;
  float turn = 0;  // from 0 to 1
};

}  // namespace Game
