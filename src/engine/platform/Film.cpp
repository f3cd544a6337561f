#include "engine/platform/Film.h"

#include <dlfcn.h>

#include "engine/platform/Sound.h"

namespace engine {
namespace {

// The libraries that read films are many, and few evenings show one: they come with the first.
auto LoadReader() {
  using Reader = Film*(std::string bytes, std::vector<float> & sound);
  void* module = dlopen("film.so", RTLD_NOW);
  if (!module) throw std::runtime_error(fmt::format("No film can be read: {}", dlerror()));
  return reinterpret_cast<Reader*>(dlsym(module, "ReadFilm"));
}

}  // namespace

std::shared_ptr<Film> Film::Open(std::string bytes) {
  static auto* read = LoadReader();
  std::vector<float> sound;
  std::shared_ptr<Film> film(read(std::move(bytes), sound));
  if (film && !sound.empty()) film->sound = SoundClip::FromSamples(std::move(sound), SoundRate, "film");
  return film;
}

}  // namespace engine
