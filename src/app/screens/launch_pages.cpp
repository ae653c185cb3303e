/*
 * Builds the version text and handles the privacy and terms buttons for the screens shown before
 * the game, reading the product and address from ClientSettings.
 */
#include "app/screens/launch_pages.h"

#include "data/settings.h"
#include "framework/dialogs.h"
#include "platform/device/device.h"
#include "texts/common.h"
#include "texts/launch.h"

namespace launch_pages {

std::string VersionLine() {
  const auto& product = ClientSettings::Instance().ProductInfo;
  return fmt::format("Ver: {}.{}.{} - rev {}", product.VerMajor, product.VerMinor, product.VerBuild,
                     product.VerRevision);
}

void HideDeadLinks(Object& screen) {
  // A screen without an object of this name is left as it is.
  Object* privacy = screen.FindBelow("privacy");
  if (privacy) privacy->SetActive(!ClientSettings::Instance().PrivacyURL.empty());
}

void ShowPrivacy() {
  Device::Instance().browser->Open(ClientSettings::Instance().PrivacyURL);
}

void ShowPolicy() {
  constexpr float kWidth = 1200;
  // The terms are shown from the game's own texts, while the privacy page needs the browser.
  ShowInfo(texts::TermsTitle(), texts::Terms(), text::Side::Start, kWidth);
}

}  // namespace launch_pages
