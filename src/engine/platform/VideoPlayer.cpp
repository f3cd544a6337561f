/*
 * Opens films and reads their pictures on a worker, and shows them from the frame loop. OnFrame
 * polls both futures, hands an opened film to Begin and a finished picture to ShowPicture, and
 * moves the position on while playing. A still has no film, so just the position runs until it
 * reaches seconds. The sound plays on its own in a SoundSource of the same object, which Play,
 * Pause and Stop tell along.
 */
#include "engine/platform/VideoPlayer.h"

#include "engine/basics/Clock.h"
#include "engine/basics/Console.h"
#include "engine/basics/Workers.h"
#include "engine/content/ContentFolder.h"
#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "engine/drawing/Graphic.h"
#include "engine/platform/Film.h"
#include "engine/platform/Sound.h"

namespace engine {

REGISTER_COMPONENT(VideoPlayer);

namespace {

Workers& Projector() {
  // Never deleted, so its destructor doesn't run while the process ends.
  static auto* projector = new Workers(1);
  return *projector;
}

std::optional<std::string> FilmOf(const std::string& clip) {
  for (auto& folder : ContentFolder::All())
    if (auto file = folder->Find("films/" + clip + ".mp4"); !file.empty()) return folder->Read(file);
  return {};
}

bool IsReady(const auto& future) {
  // valid() comes first, as waiting on a future without a shared state is undefined. Waiting 0
  // seconds just asks and doesn't hold up the frame.
  return future.valid() && future.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

}  // namespace

// ---- Coming

bool VideoPlayer::HasClip(const std::string& name) {
  return FilmOf(name) || Resources::Find<Sprite>(name);
}

void VideoPlayer::PrepareClip(const std::string& name) {
  if (auto film = FilmOf(name)) return PrepareFilm(*film);
  if (auto still = Resources::Find<Sprite>(name)) return PrepareStill(still);
  Fail("is missing: " + name);
}

void VideoPlayer::PrepareFilm(const std::string& bytes) {
  // The bytes are copied, as PrepareClip's own may be gone before the worker reads them.
  _opening = Projector().Do([bytes] { return Film::Open(bytes); });
}

void VideoPlayer::PrepareStill(const SpritePtr& picture) {
  if (auto screen = Get<Image>()) screen->SetSprite(picture);
  After(0.05, this, [this] { OnPrepared.Raise(); });
}

void VideoPlayer::Fail(const std::string& why) {
  Console::Error("A video {}", why);
  OnFailed.Raise();
}

void VideoPlayer::Begin(FilmPtr film) {
  if (!film) return Fail("can't be read");
  _film = std::move(film);
  seconds = _film->Seconds();
  // The film itself may end on the projector's thread, and a sound that can be heard may not.
  if (_film->sound) GetObject().GetOrAdd<SoundSource>()->clip = std::exchange(_film->sound, nullptr);
  _picture = Projector().Do([film = _film] { return film->PictureAt(0); });
}

void VideoPlayer::ShowPicture() {
  auto picture = _picture.get();
  auto screen = Get<Image>();
  if (!picture || !screen) return;
  // Later pictures go into the same texture; the first one makes the sprite and raises OnPrepared.
  if (_screen) return _screen->Write(std::move(*picture));
  _screen = Texture::FromPixels(std::move(*picture));
  screen->SetSprite(Sprite::Make(_screen));
  screen->keepAspect = true;
  OnPrepared.Raise();
}

// ---- Playing

void VideoPlayer::OnFrame() {
  if (IsReady(_opening)) Begin(_opening.get());
  if (IsReady(_picture)) ShowPicture();
  if (!_isPlaying) return;
  _position += Clock::Delta();
  // One picture is asked for at a time. If reading takes three frames, the next is for the
  // position reached by then, so pictures are skipped and don't queue up.
  if (_film && !_picture.valid())
    _picture = Projector().Do([film = _film, at = _position] { return film->PictureAt(at); });
  if (_position < seconds) return;
  // Back to 0 before the event, so that a handler may call Play and start anew.
  Stop();
  OnFinished.Raise();
}

void VideoPlayer::Play() {
  if (std::exchange(_isPlaying, true)) return;
  if (auto sound = Get<SoundSource>()) sound->Play();
}

void VideoPlayer::Pause() {
  _isPlaying = false;
  if (auto sound = Get<SoundSource>()) sound->Pause();
}

void VideoPlayer::Stop() {
  _isPlaying = false;
  _position = 0;
  if (auto sound = Get<SoundSource>()) sound->Stop();
}

void VideoPlayer::Mute(bool mute) {
  GetObject().GetOrAdd<SoundSource>()->SetVolume(mute ? 0 : 1);  // also before the film has come
}

}  // namespace engine
