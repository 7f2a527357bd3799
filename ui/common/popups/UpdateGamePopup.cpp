/*
 * Opens the store page that belongs to the device's platform when the button is clicked, and hides
 * the button if that address is empty.
 */
#include "ui/common/popups/UpdateGamePopup.h"

#include "engine/device/Device.h"
#include "engine/registry/Class.h"

namespace Game {

void UpdateGamePopup::Describe(Class<UpdateGamePopup>& c) {
  using Self = UpdateGamePopup;
  c.Name("Game.UI.UpdateGamePopup").Extends<UIPopup>().Field<&Self::openStoreButton>("openStoreButton");
  c.Field<&Self::androidStoreURL>("androidStoreURL").Field<&Self::iphoneStoreURL>("iphoneStoreURL");
}

void UpdateGamePopup::OnPopupAwake() {
  openStoreButton->GetNode().SetActive(!GetStoreURL().empty());
  openStoreButton->onClick.Add(this, [this] { GetDevice().OpenWebPage(GetStoreURL()); });
}

std::string UpdateGamePopup::GetStoreURL() const {
  // Platforms other than Android and iPhone give an empty address, which is what hides the button
  // in OnPopupAwake.
  const Platform platform = GetDevice().facts.platform;
  return platform == Platform::Android ? androidStoreURL : platform == Platform::IPhone ? iphoneStoreURL : "";
}

}  // namespace Game
