/*
 * Waits for the end of loading, asks the server for announcements and joins them into one line,
 * which each frame moves to the left. Nothing moves before the first answer, as isInitialized
 * holds the frames back.
 */
#include "lobby/Marquee.h"

#include <fmt/ranges.h>

#include "core/Replaced.h"
#include "core/StartState.h"
#include "core/socketAPIcommand.h"
#include "engine/content/Describe.h"
#include "engine/motion/Job.h"
#include "network/NobodyWaits.h"
#include "network/socketProvidor.h"
#include "records/design/LobbyDesign.h"
#include "shell/startup/GameManager.h"

REGISTER_COMPONENT(Marquee);

static constexpr auto Kind = socketDelegateEnum::GET_LOBBY_ANNOUNCEMENT;
static constexpr double SecondsToAskAgain = 10;

void Marquee::OnCreated() {
  Start(this, waitForSocketConnect());
}

Routine Marquee::waitForSocketConnect() {
  co_await Until([] { return GameManager::LoadingComplete; });
  // Listens before it asks, so that the answer finds its handler.
  socketProvidor::socketDelegate(Kind).AddOnly(this, &Marquee::getMarqueeData);
  StartState::OnUserReLogin.Add(this, &Marquee::Ask);
  Ask();
}

void Marquee::Ask() {
  NobodyWaits unseen;
  socketProvidor::emitSocket(socketAPIcommand::GET_LOBBY_ANNOUNCEMENT, std::make_shared<objectLogic::EmptyRequest>(),
                             Kind);
}

void Marquee::getMarqueeData(std::shared_ptr<objectLogic::convertableObjects> answer,
                             std::shared_ptr<objectLogic::SocketAPIerror> error) {
  // A failed request is repeated after 10 seconds; meanwhile the line runs on with the text it
  // has.
  if (error) After(SecondsToAskAgain, this, {this, &Marquee::Ask});
  auto news = std::dynamic_pointer_cast<objectLogic::LobbyAnnouncement>(answer);
  if (news && !news->announcementList.empty())
    line->Set(Replaced(fmt::to_string(fmt::join(news->announcementList, " • ")), "\n", " "));
  _lineWidth = line->LaidOutSize().x;
  line->GetPlace().SetWidth(_lineWidth);
  // Only the first answer after a rest starts at the right edge; later ones leave the line where
  // it is.
  if (!std::exchange(isInitialized, true)) scrollPosition = WindowWidth();
}

void Marquee::OnFrame() {
  if (!isInitialized || !line->GetObject().IsActiveInScene()) return;
  if (scrollPosition + _lineWidth <= 0) scrollPosition = WindowWidth();
  line->GetPlace().SetAnchoredPosition({scrollPosition, line->GetPlace().AnchoredPosition().y});
  scrollPosition -= scrollSpeed * 20 * static_cast<float>(Clock::Delta());
}
