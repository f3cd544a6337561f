#include "lobby/LobbySound.h"

#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "engine/network/WebAddress.h"
#include "network/FetchFile.h"
#include "records/design/LobbyDesign.h"
#include "shell/startup/GameManager.h"
#include "shell/startup/InitScript.h"
#include "sound/VoraSoundManager.h"

namespace Vora::Lobby {

REGISTER_COMPONENT(LobbySound);

namespace {

constexpr const char *MusicName = "lobbyMusic", *OwnMusic = "Sounds/bg_music";
constexpr double LongestSilence = 3;
constexpr float OwnVolume = 0.8f;  // its file is louder than those of other music

void Play(const SoundClipPtr& clip, const char* name = MusicName, float volume = 1) {
  VoraSoundManager::Instance->PlayMusicClip(std::make_shared<SoundControl>(SoundControl{.name = name,
                                                                                        .audioclip = clip,
                                                                                        .volume = volume,
                                                                                        .NonRemovable = true,
                                                                                        .AudioType = EAudioType::Music,
                                                                                        .loop = true}));
}

std::string AddressForPlayer() {
  auto design = GameManager::GetCurrentUserLobbyDesignData();
  return design ? design->lobbyMusic : "";
}

}  // namespace

void LobbySound::OnStart() {
  // On a new phone, only the first login tells how long somebody has been playing.
  InitScript::OnUserLoginComplete.AddOnce({this, [this] {
                                             if (_address != AddressForPlayer()) InitScriptOnOnUserReLogin();
                                           }});
  InitScript::OnGameResourceIsReadyToLoad.AddListener({this, &LobbySound::LoadLobbySound});
  InitScript::OnUserReLogin.Add(this, &LobbySound::InitScriptOnOnUserReLogin);
}

void LobbySound::InitScriptOnOnUserReLogin() {
  _address.clear();  // what is still on its way may be for others
  // In the next frame: what goes now ends its music itself.
  After(0.01, this, [] { VoraSoundManager::Instance->ResetAppLogic(); });
  After(1, this, {this, &LobbySound::LoadLobbySound});
}

void LobbySound::LoadLobbySound() {
  _address = AddressForPlayer();
  _meanwhile.KillSilently();
  if (!WebAddress::Parse(_address)) return PlayLobbyMusic();
  FetchFile(_address, {this, [this, asked = _address](const HttpAnswer& answer) {
                         if (asked == _address) OnDownloaded(answer);
                       }});
  // Under the same name, the server's would be taken for the one that plays already.
  _meanwhile = After(LongestSilence, this, [] { Play(Resources::Load<SoundClip>(OwnMusic), OwnMusic, OwnVolume); });
}

void LobbySound::OnDownloaded(const HttpAnswer& answer) {
  auto clip = answer.answered ? SoundClip::FromBytes(answer.body, MusicName) : nullptr;
  if (clip) {
    DownloadedLobbyMusic = true;
    Play(clip);
  } else if (_meanwhile.IsPending()) {
    PlayLobbyMusic();
  }
  _meanwhile.KillSilently();
}

void LobbySound::PlayLobbyMusic() {
  Play(Resources::Load<SoundClip>(OwnMusic), MusicName, OwnVolume);
}

}  // namespace Vora::Lobby
