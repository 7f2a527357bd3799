#pragma once

#include <map>

#include "engine/registry/Class.h"
#include "engine/ui/Sprite.h"
#include "foundation/singletons/SceneActorSingleton.h"
#include "ui/common/Namespaces.h"

namespace Game {

/// The base of a manager that hands out the sprites of its template by name.
template <class TSingleton>
class SpriteFactory : public SceneActorSingleton<TSingleton> {
public:
  static void Describe(Class<SpriteFactory>& c) {
    c.Name("Game.View.SpriteFactory").template Extends<Component>();
    c.template Field<&SpriteFactory::spritesFolder>("spritesFolder");
    c.template Field<&SpriteFactory::sprites>("sprites");
  }

  /// The sprite of this name, or none. Of a path only the last part counts.
  Ref<Sprite> GetSprite(std::string_view name) const {
    const auto found = spritesDict.find(name.substr(name.rfind('/') + 1));
    return found == spritesDict.end() ? nullptr : found->second;
  }
  /// Does nothing: the template lists the sprites.
  void FillSpritesFromSpritesFolder() {}

  std::string spritesFolder;
  std::vector<Ref<Sprite>> sprites;

protected:
  void Initialize() override {
    for (const auto& sprite : sprites)
      if (sprite) spritesDict.emplace(sprite->ToString(), sprite);
  }

private:
  std::map<std::string, Ref<Sprite>, std::less<>> spritesDict;
};

}  // namespace Game
