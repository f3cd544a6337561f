/*
 * Finds a face for a describing text, either among the built-in avatars or on the web. GetSprite
 * sorts the text by the words in it and either answers at once or hands an address to
 * GetHttpProfileSprite. That looks in the cache, then joins a running download or starts one. A
 * finished download is cached first and then handed to those waiting. The cache and the queue of
 * addresses hold the same entries, and the queue's order decides which one goes when the cache is
 * full.
 */
#include "player/prizes/ProfileSpriteService.h"

#include "core/Extensions.h"
#include "core/configurationManager.h"
#include "core/log.h"
#include "engine/content/Resources.h"
#include "engine/drawing/Graphic.h"
#include "engine/network/WebAddress.h"
#include "network/FetchFile.h"

namespace Vora::Services {
namespace {

SpritePtr BlankFace() {
  return Resources::Load<Sprite>("General/profileIcon");
}

SpritePtr FindAvatar(const std::string& name) {
  return name.find("..") == std::string::npos ? Resources::Find<Sprite>("Avatars/" + name) : nullptr;
}

// "images/avatars/12.png" is "12".
std::string NameIn(const std::string& path) {
  // A dot and three letters. Without a slash rfind gives npos, which plus 1 is 0, so the whole
  // text is the file name. The min keeps a name shorter than four letters from wrapping round; it
  // becomes empty.
  constexpr size_t Ending = 4;
  std::string file = path.substr(path.rfind('/') + 1);
  return file.substr(0, file.size() - std::min(file.size(), Ending));
}

// Empty when the path would lead away from the host's pictures.
std::string AddressOn(const char* setting, const std::string& path) {
  auto host = configurationManager::GetConfigValue(setting).value_or("");
  if (host.empty() || path.find("..") != std::string::npos) return {};
  return UriUtils::Combine(host, path);
}

}  // namespace

void ProfileSpriteService::GetSprite(const std::string& picture, const Callback& callback) {
  if (!callback) return;
  auto has = [&](const char* word) { return picture.find(word) != std::string::npos; };
  // The order matters: a web address may also contain "avatars" and must not be taken for a
  // built-in one.
  if (has("http")) return GetHttpProfileSprite(picture, callback);
  if (has("small_images")) return GetHttpProfileSprite(AddressOn("profilePicturesHost", picture), callback);
  if (has("avatars")) {
    auto avatar = FindAvatar(NameIn(picture));
    return callback(avatar ? avatar : BlankFace());
  }
  if (picture.starts_with("guy") || picture.starts_with("girl"))
    return GetHttpProfileSprite(AddressOn("avatarImagesAddress", picture + ".png"), callback);
  if (has("guest_pic")) return callback(BlankFace());
  if (auto avatar = FindAvatar(picture)) return callback(avatar);
  log::Error("Did not find any way to get the profile image " + picture);
  callback(BlankFace());
}

// The blank face is a sprite of its own each time: while the image still shows it, nobody has asked for another.
void ProfileSpriteService::Show(const std::string& picture, const Ref<Image>& image) {
  auto waiting = std::make_shared<Sprite>(*BlankFace());
  image->SetSprite(waiting);
  if (picture.empty()) return;
  GetSprite(picture, [image, waiting](const SpritePtr& face) {
    if (image && image->sprite == waiting) image->SetSprite(face);
  });
}

void ProfileSpriteService::GetHttpProfileSprite(const std::string& url, const Callback& callback) {
  if (auto kept = _cachedSprites.find(url); kept != _cachedSprites.end()) {
    UpdateURLQueue(url);
    // Passes a copy of the pointer, so the sprite lives on even if the callback leads to its
    // removal from the cache.
    return callback(SpritePtr(kept->second));
  }
  // Also catches the empty text that AddressOn gives.
  if (!WebAddress::Parse(url)) return callback(BlankFace());
  // A second request for an address under way only adds its callback; the first alone starts the
  // download.
  auto [job, isNew] = _jobs.try_emplace(url);
  job->second.Callback.Add(callback);
  if (isNew) Download(url);
}

void ProfileSpriteService::Download(const std::string& url) {
  // Relies on the caller having checked that the address parses.
  log::logMsg(LogLevel::Log, "<color=#ee22ddff>vvv DOWNLOADING vvv</color> url-" + WebAddress::Parse(url)->ForLog());
  FetchFile(url, [this, url](const HttpAnswer& answer) { OnDownloaded(url, answer); });
}

void ProfileSpriteService::OnDownloaded(const std::string& url, const HttpAnswer& answer) {
  // Taken out before anything else, so after a failure the next request for this address starts a
  // new download.
  auto job = _jobs.extract(url);
  auto texture = answer.status == 200 ? Texture::FromBytes(answer.body) : nullptr;
  if (!texture) return;
  auto sprite = Sprite::Make(texture, DOWNLOADED_TEXTURE);
  sprite->pivot = {0, 0};
  // Cached before the callbacks run, so one that asks for the same address again is served from
  // the cache.
  OnGotSprite(url, sprite);
  job.mapped().Callback.Raise(sprite);
}

void ProfileSpriteService::OnGotSprite(const std::string& url, const SpritePtr& sprite) {
  // Makes room before adding, so the cache stays within its limit and the newcomer is not the one
  // to go.
  if (_cachedSprites.size() >= MAX_CACHE_SIZE) RemoveOldestSprite();
  UpdateURLQueue(url);
  _cachedSprites[url] = sprite;
}

void ProfileSpriteService::UpdateURLQueue(const std::string& url) {
  // Removing first keeps each address in the queue once.
  _spriteQueue.remove(url);
  _spriteQueue.push_front(url);
}

// Whoever still shows it keeps it.
void ProfileSpriteService::RemoveOldestSprite() {
  // The queue must not be empty, which holds as it is called only with a full cache.
  _cachedSprites.erase(_spriteQueue.back());
  _spriteQueue.pop_back();
}

}  // namespace Vora::Services
