#include "lobby/LobbySound.h"

#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "engine/network/Http.h"
#include "engine/network/WebAddress.h"
#include "records/design/LobbyDesign.h"
#include "shell/startup/GameManager.h"
#include "shell/startup/InitScript.h"
#include "sound/VoraSoundManager.h"

namespace Vora::Lobby {

REGISTER_COMPONENT(LobbySound);

namespace {

constexpr const char* MusicName = "lobbyMusic";

void Play(const SoundClipPtr& clip) {
  VoraSoundManager::Instance->PlayMusicClip(std::make_shared<SoundControl>(SoundControl{
      .name = MusicName, .audioclip = clip, .NonRemovable = true, .AudioType = EAudioType::Music, .loop = true}));
}

}  // namespace

void LobbySound::OnStart() {
  InitScript::OnGameResourceIsReadyToLoad.AddListener({this, &LobbySound::LoadLobbySound});
  InitScript::OnUserReLogin.Add(this, &LobbySound::InitScriptOnOnUserReLogin);
}

void LobbySound::InitScriptOnOnUserReLogin() {
  VoraSoundManager::Instance->ResetAppLogic();
  After(1, this, {this, &LobbySound::LoadLobbySound});
}

void LobbySound::LoadLobbySound() {
  auto design = GameManager::GetCurrentUserLobbyDesignData();
  if (!design || !WebAddress::Parse(design->lobbyMusic)) return PlayLobbyMusic();
  Http::Send({.address = design->lobbyMusic}, {this, &LobbySound::OnDownloaded});
}

void LobbySound::OnDownloaded(const HttpAnswer& answer) {
  auto clip = answer.answered ? SoundClip::FromBytes(answer.body, MusicName) : nullptr;
  if (!clip) return PlayLobbyMusic();
  DownloadedLobbyMusic = true;
  Play(clip);
}

void LobbySound::PlayLobbyMusic() {
  Play(Resources::Load<SoundClip>("Sounds/bg_music"));
}

}  // namespace Vora::Lobby
