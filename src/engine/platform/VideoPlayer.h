// Plays a film on its object's picture, or shows a still one of the content for a while.
#pragma once

#include <future>

#include "engine/drawing/Sprite.h"
#include "engine/motion/Job.h"

namespace engine {

class Film;

class VideoPlayer : public Component {
 public:
  double seconds = 3;            // of a still picture
  Event<> OnPrepared, OnFailed;  // one of the two comes
  Event<> OnFinished;

  // A clip is a film of the content, or of an open package, by its name in films/; a still picture serves, too.
  static bool HasClip(const std::string& name);
  void PrepareClip(const std::string& name);
  void PrepareFilm(const std::string& bytes);
  void PrepareStill(const SpritePtr& picture);
  void Fail(const std::string& why);
  void Play();  // from where it was paused, else from the start
  void Pause();
  void Stop();
  void Mute(bool mute);
  bool IsPlaying() const { return _isPlaying; }
  double Length() const { return seconds; }
  double Position() const { return _position; }

 protected:
  void OnFrame() override;

 private:
  using FilmPtr = std::shared_ptr<Film>;
  void Begin(FilmPtr film);
  void ShowPicture();

  std::future<FilmPtr> _opening;
  FilmPtr _film;
  std::future<std::optional<Pixels>> _picture;
  TexturePtr _screen;
  double _position = 0;
  bool _isPlaying = false;
  BOOST_DESCRIBE_CLASS(VideoPlayer, (Component), (seconds), (), ())
};

}  // namespace engine
