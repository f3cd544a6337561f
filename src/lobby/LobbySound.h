// The lobby's music: the server's for this player, else the game's own. It lies below all other music.
#pragma once

#include "core/VoraMonoton.h"
#include "engine/motion/Job.h"

namespace engine {
struct HttpAnswer;
}

namespace Vora::Lobby {

class LobbySound : public VoraMonoton<LobbySound> {
 public:
  bool DownloadedLobbyMusic = false;

  void LoadLobbySound();
  static void PlayLobbyMusic();  // the game's own

 protected:
  void OnStart() override;

 private:
  void InitScriptOnOnUserReLogin();
  void OnDownloaded(const HttpAnswer& answer);

  std::string _address;
  Job _meanwhile;  // until the server's has come

  BOOST_DESCRIBE_CLASS(LobbySound, (Component), (), (), ())
};

}  // namespace Vora::Lobby
