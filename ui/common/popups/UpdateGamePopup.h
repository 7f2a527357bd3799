#pragma once

#include "ui/common/Namespaces.h"
#include "ui/framework/UIPopup.h"

namespace Game {

/// Sends the player to the platform's store when the server refuses this version. It never closes by itself,
/// and its button is hidden where there is no store address.
class UpdateGamePopup final : public UIPopup {
public:
  static void Describe(Class<UpdateGamePopup>& c);

  Ref<Button> openStoreButton;
  std::string androidStoreURL, iphoneStoreURL;

protected:
  void OnPopupAwake() override;

private:
  std::string GetStoreURL() const;
};

}  // namespace Game
