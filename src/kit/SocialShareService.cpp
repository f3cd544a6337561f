/*
 * Shares a link in one of two ways. On iOS a chosen application is opened through its own address,
 * with title, text and link in the query; otherwise the share service gets the texts of the
 * server's design, with the link behind the description. Outside iOS it also gets the package of
 * the application, which is empty for the share sheet.
 */
#include "kit/SocialShareService.h"

#include "engine/platform/Device.h"
#include "engine/platform/OutsideServices.h"
#include "records/design/ManagerDesignUnity.h"
#include "services/DeviceInfo.h"

using objectLogic::ManagerDesignUnity;

namespace {

// How each phone finds the application.
struct Application {
  std::string androidPackage, iosAddress;
};

Application ApplicationOf(ShareType type) {
  switch (type) {
    case ShareType::Email:
      return {"com.google.android.gm", "mailto:?subject="};
    case ShareType::WhatsApp:
      return {"com.whatsapp", "https://wa.me/?text="};
    case ShareType::Messenger:
      return {"com.facebook.orca", "https://m.me/?text="};
    default:
      return {};
  }
}

const objectLogic::ShareSettings& Texts() {
  return ManagerDesignUnity::Current(&ManagerDesignUnity::shareSettings);
}

// The link travels inside another address.
std::string Escaped(const std::string& link) {
  std::string escaped;
  for (unsigned char letter : link) {
    // An unescaped & would end the text's parameter early: "?a=1&b" becomes "%3Fa%3D1%26b".
    // Letters are read as unsigned, so bytes above 127 give two hex digits as well.
    bool isPlain = std::isalnum(letter) || std::string_view("-._~:/").find(letter) != std::string_view::npos;
    escaped += isPlain ? std::string(1, letter) : fmt::format("%{:02X}", letter);
  }
  return escaped;
}

}  // namespace

void SocialShareService::ShareCouponLink(ShareType type, const std::string& link) {
  Application application = ApplicationOf(type);
  if (type == ShareType::ShareSheet || !application.iosAddress.empty()) iosGeneralShare = type == ShareType::ShareSheet;
  if (Utils::IsIOS() && !iosGeneralShare) {
    // Only the link is escaped here, as the title and the text are written escaped already.
    Device::OpenAddress(
        fmt::format("{}{}%20%20{}%20-%20{}", application.iosAddress, shareTitle, shareTxt, Escaped(link)));
    return;
  }
  auto texts = Texts();
  ShareService::Get().Share(texts.titleText, texts.descriptionText + " " + link,
                            Utils::IsIOS() ? "" : application.androidPackage, {});
}
