// Players' faces, from the one text by which the server describes them. Those from the web are fetched once and kept.
#pragma once

#include <list>

#include "core/Names.h"
#include "core/VoraSingleton.h"
#include "engine/basics/Action.h"
#include "engine/drawing/Sprite.h"

namespace engine {
class Image;
struct HttpAnswer;
}  // namespace engine

namespace Vora::Services {

class ProfileSpriteService : public VoraSingleton<ProfileSpriteService> {
 public:
  using Callback = Action<const SpritePtr&>;
  static constexpr size_t MAX_CACHE_SIZE = 200;
  static constexpr const char* DOWNLOADED_TEXTURE = "DownloadedTexture";

  // Answers at once with what is built in or kept, later with a download, and never when that fails.
  void GetSprite(const std::string& picture, const Callback& callback);
  // For rows that are filled again and again: the blank face until the picture has come, and never an earlier one's.
  void Show(const std::string& picture, const Ref<Image>& image);

 private:
  struct SpriteJob {
    Event<const SpritePtr&> Callback;
  };

  void GetHttpProfileSprite(const std::string& url, const Callback& callback);
  void Download(const std::string& url);
  void OnDownloaded(const std::string& url, const HttpAnswer& answer);
  void OnGotSprite(const std::string& url, const SpritePtr& sprite);
  void UpdateURLQueue(const std::string& url);
  void RemoveOldestSprite();

  std::unordered_map<std::string, SpritePtr> _cachedSprites;
  std::list<std::string> _spriteQueue;  // the one used last comes first
  std::map<std::string, SpriteJob> _jobs;
};

}  // namespace Vora::Services

using Vora::Services::ProfileSpriteService;
