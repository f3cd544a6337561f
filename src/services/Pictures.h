// Pictures that come from the web, and players' faces from wherever they are.
//
//   Utils::DownloadImageFromUrl(design->imageURL, _banner, {this, &SaleBanner::Show});
//   Start(this, Utils::LoadImage(player->avatar, _face));
#pragma once

#include <string>

#include "core/Names.h"
#include "engine/drawing/Graphic.h"
#include "engine/motion/Routine.h"

namespace Utils {

// The callback gets nothing when there is no such picture.
void DownloadImageFromUrl(const std::string& uri, Action<const TexturePtr&, const SpritePtr&> callback);

// Tells whether the picture is shown now. An address that is none throws, after the callback has heard of it. A server
// may answer that the picture has not changed; who counts that as success keeps the one that is shown.
void DownloadImageFromUrl(const std::string& url, Ref<Image> img, Action<bool> callback, bool setNativeSize = true,
                          bool addNotModifiedStatus = false, Vec2 pivotPoints = {0, 0});

// An address, "avatars/12.png", or "guest_pic.jpg" for those without a face. The callback runs a frame later, for an
// address once more when the picture has come.
Routine LoadImage(std::string imgPath, Ref<Image> imgObj, Action<> callback = {});
Routine getFbProfilePicture(std::string fbID, Ref<Image> fb_image, int height, int width);

TexturePtr DuplicateTexture(const TexturePtr& source);  // its pixels can be read and written
void FixMaterialUVMode(const Ref<Object>& object);
void FixMaterial(const std::shared_ptr<Material>& material);
void setAlphaToZero(const Ref<SpriteRenderer>& img);

}  // namespace Utils
