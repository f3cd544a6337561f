/*
 * Fetches pictures, turns their bytes into sprites and puts them on images. Downloads go through
 * Get, which refuses a malformed address at once and otherwise hands the answer to a callback
 * later. ReadSprite and Show then do the work, and both accept that there is nothing to read or no
 * image left. Because answers come later, the callbacks hold copies of what they need. Addresses
 * are logged without their query.
 */
#include "services/Pictures.h"

#include "core/log.h"
#include "engine/content/Resources.h"
#include "engine/network/WebAddress.h"
#include "network/FetchFile.h"
#include "services/Neighbours.h"

namespace Utils {
namespace {

constexpr const char* ProfileIcon = "General/profileIcon";

// What follows may be signed for one player.
std::string WithoutQuery(const std::string& address) {
  // Without a '?' find gives npos, and the whole address is kept.
  return address.substr(0, address.find('?'));
}

void TellDownload(const std::string& address, const char* arrow = "url-") {
  log::logMsg(LogLevel::Log, "<color=#ee22ddff>vvv DOWNLOADING vvv</color> " + (arrow + WithoutQuery(address)));
}

void Get(const std::string& address, const Action<const HttpAnswer&>& done) {
  // Thrown before anything is fetched, so the callers can catch it around the call; errors of the
  // download itself arrive in the answer.
  if (!WebAddress::Parse(address)) throw std::invalid_argument("this is no web address");
  FetchFile(address, done);
}

// None when the bytes are no picture.
SpritePtr ReadSprite(const HttpAnswer& answer, Vec2 pivot = {0, 0}) {
  // The status is not looked at here; callers to whom it matters check it first.
  auto texture = answer.answered ? Texture::FromBytes(answer.body) : nullptr;
  if (!texture) return nullptr;
  auto sprite = Sprite::Make(texture);
  sprite->pivot = pivot;
  return sprite;
}

bool Show(const Ref<Image>& image, const SpritePtr& sprite) {
  // The image may have been destroyed while the picture was on its way.
  if (!image || !sprite) return false;
  image->SetSprite(sprite);
  return true;
}

// Of two pictures for one place, the one that was asked for last stays, whichever comes last.
class Turn {
 public:
  // Must be made when the picture is asked for, not when it arrives. If two requests for one image
  // get 1 and 2, latest holds 2: answer 1 finds another number and is overtaken, answer 2 matches
  // and is shown. If 1 comes after 2, it finds no entry and is overtaken as well.
  explicit Turn(const Ref<Image>& image) : _image(image ? image.Get() : nullptr), _number(++asked) {
    latest[_image] = _number;
  }
  bool IsOvertaken() const {
    auto last = latest.find(_image);
    bool isLatest = last != latest.end() && last->second == _number;
    // Removing the entry means that a turn can be asked only once: a second call would say it is
    // overtaken.
    if (isLatest) latest.erase(last);
    return !isLatest;
  }

 private:
  // Just a key for the map; it is not followed, so it may outlive the image.
  const Image* _image;
  int _number;
  static inline int asked = 0;
  static inline std::map<const Image*, int> latest;  // of those that are on their way
};

// "avatars/12.png" is number 12.
SpritePtr FindAvatar(const std::string& path) {
  // The length of ".png": "12.png" has 6 characters, of which the first 2 are kept. A name of 4
  // characters or fewer gets the default icon, as does an unknown avatar.
  constexpr size_t Ending = 4;
  std::string name = path.substr(path.rfind('/') + 1);
  if (name.size() > Ending)
    if (auto avatar = Resources::Find<Sprite>("Avatars/" + name.substr(0, name.size() - Ending))) return avatar;
  return Resources::Load<Sprite>(ProfileIcon);
}

void DownloadFace(const std::string& address, const Ref<Image>& image, const Action<>& callback) {
  TellDownload(address);
  try {
    Get(address, [image, callback](const HttpAnswer& answer) {
      // The callback runs whether or not a picture could be shown.
      Show(image, ReadSprite(answer));
      callback();
    });
  } catch (const std::exception& error) {
    log::Warning("error loading profile image. url: " + WithoutQuery(address) + " - ex: " + error.what());
  }
}

}  // namespace

void DownloadImageFromUrl(const std::string& uri, Action<const TexturePtr&, const SpritePtr&> callback) {
  TellDownload(uri);
  try {
    Get(uri, [uri, callback](const HttpAnswer& answer) {
      // A 304 may still carry the picture in its body, so it is read like a 200.
      bool isGood = answer.status == 200 || answer.status == 304;
      if (answer.answered && !isGood) {
        log::Error("{0} - Download image url - {1} with StatusCode - {2}", "Utils", WithoutQuery(uri), answer.status);
      }
      auto sprite = isGood ? ReadSprite(answer) : nullptr;
      callback(sprite ? sprite->texture : nullptr, sprite);
    });
  } catch (const std::exception& error) {
    log::Error("Failed DownloadImageFromUrl - {0} - {1}", WithoutQuery(uri), ExceptionText(error));
    // A malformed address is answered before this function returns; other answers come through the
    // callback above.
    callback(nullptr, nullptr);
  }
}

void DownloadImageFromUrl(const std::string& url, Ref<Image> img, Action<bool> callback, bool setNativeSize,
                          bool addNotModifiedStatus, Vec2 pivotPoints) {
  // Left before a Turn is made, so an empty address does not overtake a picture that is still on
  // its way.
  if (url.empty()) {
    callback(false);
    log::logMsg(LogLevel::Log, "Utils: downloaded url is empty!!");
    return;
  }
  TellDownload(url, "url-> ");
  try {
    Get(url, [=, turn = Turn(img)](const HttpAnswer& answer) {
      // Counts as success, because a newer request now decides what the image shows. An image that
      // is gone skips this and ends as false below.
      if (img && turn.IsOvertaken()) return callback(true);
      bool isUnchanged = answer.status == 304 && addNotModifiedStatus;
      // Without addNotModifiedStatus a 304 is not even read, and the image stays as it was.
      bool isShown = (answer.status == 200 || isUnchanged) && Show(img, ReadSprite(answer, pivotPoints));
      if (isShown && setNativeSize) img->SetNativeSize();
      // A 304 without a picture in its body is success too, if the caller accepts it and the image
      // still exists.
      callback(isShown || (isUnchanged && img));
    });
  } catch (const std::exception& error) {
    log::Error("{0}: Error downloading image from URL -> {1} ex -> {2}", "Utils", WithoutQuery(url),
               ExceptionText(error));
    callback(false);
    throw;
  }
}

// Path, image and callback are taken by value, since the routine goes on after the caller's own
// variables may be gone.
Routine LoadImage(std::string imgPath, Ref<Image> imgObj, Action<> callback) {
  auto isKind = [&](const char* word) { return imgPath.find(word) != std::string::npos; };
  bool isAnything = !imgPath.empty() && imgObj;
  if (isAnything) {
    if (isKind("http")) {
      DownloadFace(imgPath, imgObj, callback);
    } else if (isKind("avatars")) {
      imgObj->SetSprite(FindAvatar(imgPath));
    } else if (!isKind("guest_pic.jpg")) {
      // An unknown kind of path leaves the image alone and calls back without waiting for the next
      // frame.
      callback();
      co_return;
    } else if (!imgObj->sprite) {
      imgObj->SetSprite(Resources::Load<Sprite>(ProfileIcon));
    }
  }
  co_await NextFrame();
  // Nothing is called for an empty path or a missing image.
  if (isAnything) callback();
}

Routine getFbProfilePicture(std::string fbID, Ref<Image> fb_image, int height, int width) {
  std::string host = neighbours::socialNetworkAddress();
  // Letters and digits only, so that the id cannot change the path or the query: "../78?" is
  // refused. An empty id would pass this test, hence its own check below.
  bool isPlain = std::all_of(fbID.begin(), fbID.end(), [](unsigned char sign) { return std::isalnum(sign); });
  if (host.empty() || fbID.empty() || !isPlain) co_return;
  // The query names the width first, while the parameters begin with the height.
  Get(fmt::format("{}{}/picture?type=large&width={}&height={}", host, fbID, width, height),
      [fb_image](const HttpAnswer& answer) { Show(fb_image, ReadSprite(answer)); });
  co_await NextFrame();
}

TexturePtr DuplicateTexture(const TexturePtr& source) {
  // The source must not be null, as it is read without a check.
  return Texture::FromPixels(source->Read());
}

void FixMaterialUVMode(const Ref<Object>& object) {
  if (!object) return;
  if (auto image = object->Get<Image>()) return FixMaterial(image->material);
  if (auto sprite = object->Get<SpriteRenderer>()) return FixMaterial(sprite->material);
  // Reached only if the object has neither component; one without a material is passed over
  // silently.
  log::Error("Utils: Object name '" + object->name + "' is missing a 'SpriteRenderer' or 'Image' component");
}

void FixMaterial(const std::shared_ptr<Material>& material) {
  if (material) material->Set("_UVMode", 0.f);  // 1 is for an editor
}

void setAlphaToZero(const Ref<SpriteRenderer>& img) {
  img->SetAlpha(0);
}

}  // namespace Utils
