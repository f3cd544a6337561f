/*
 * Runs a pop-up with two tabs, one fed by a socket answer about champions and leaders, the other
 * by an HTTP request for the running tournaments. The champions are asked for on opening, the
 * tournaments when their tab is first shown, and both go on asking after a failure. A tick each
 * second counts down to the end of the day kept in the header, and at that end the champions are
 * asked for again. The last good answer stays in _championsResponse, from which the short boxes
 * and the full lists are both filled.
 */
#include "features/tournaments/TournamentsHall.h"

#include "core/TimeText.h"
#include "core/log.h"
#include "core/socketAPIcommand.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Tween.h"
#include "features/tournaments/HallRows.h"
#include "features/tournaments/TournamentLooks.h"
#include "kit/AskUntilAnswered.h"
#include "network/HttpProvider.h"
#include "network/Neighbours.h"
#include "network/httpAPICommand.h"
#include "network/socketProvidor.h"
#include "player/balance/header.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/player/PlayerSwitches.h"
#include "records/tournaments/ChampionRecords.h"
#include "ui/PopupManager.h"

namespace UIlogic {

REGISTER_COMPONENT(TournamentsHall);

namespace {

using objectLogic::ChampionsList;

constexpr size_t MostBoxes = 3;
constexpr float SeeAllAside = 2500, SeeAllSeconds = 0.5f;
constexpr double LongestLoading = 15;  // then the player needn't wait, though the hall goes on asking
constexpr const char* Later = "Please try again later";

// Works on a copy, so the stored answer keeps its order. Champions without a user or with a rank
// of 0 or less are dropped first, which also lets the sort read user without a check. The biggest
// win comes first, and equal wins keep the server's order.
std::vector<ChampionsList> ChampionsByWin(const objectLogic::ChampionsResponse& answer) {
  if (!answer.champions) return {};
  auto champions = answer.champions->championsList;
  std::erase_if(champions, [](auto& champion) { return !champion.user || champion.user->rank <= 0; });
  std::ranges::stable_sort(champions, std::greater(), [](auto& champion) { return champion.user->totalWin; });
  return champions;
}

// Brings the player's own entry to the front, then cuts the list to three. From A, B, C, D with D
// as the own one it makes D, A, B. The partition is stable, so the others keep their order; fewer
// than three entries are left as they are.
template <class Entry, class IsOwn>
std::vector<Entry> ForTheBoxes(std::vector<Entry> entries, IsOwn isOwn) {
  std::ranges::stable_partition(entries, isOwn);
  entries.resize(std::min(entries.size(), MostBoxes));
  return entries;
}

// The parent is emptied first, so listing again replaces the old boxes instead of adding to them.
// The same goes for the leaders below.
void List(const std::vector<ChampionsList>& champions, const Ref<Object>& look, const Ref<Object>& parent) {
  parent->DestroyChildren();
  for (auto& champion : champions) Object::Copy(look, parent)->Get<LeaderBox>()->BindDataChampion(champion);
}

void List(const std::vector<objectLogic::RankUser>& leaders, const Ref<Object>& look, const Ref<Object>& parent) {
  parent->DestroyChildren();
  for (auto& leader : leaders) Object::Copy(look, parent)->Get<LeaderBox>()->BindDataLeader(leader);
}

void setTabAlpha(const Ref<Button>& tab, float alpha) {
  tab->Get<FadeGroup>()->SetAlpha(alpha);
}

}  // namespace

void TournamentsHall::initPopup(const AnyData&) {
  PopupData->BundleType = AssetBundleControllerType::TOURNAMENTSCHAMPIONSHALL;
  OnChampionsTab();
  // Keeps ticking while the tournaments tab is shown too, so the change of day is noticed on
  // either tab.
  Every({.every = 1}, this, {this, &TournamentsHall::CountDownTheDay});
  After(LongestLoading, this, [this] {
    // Any good answer so far means that the loaders have been dealt with, and their text must not
    // be overwritten.
    if (_championsResponse) return;
    for (auto& loader : {ChampionsProps.LoaderChampions, ChampionsProps.LoaderLeaders}) loader->Set(Later);
  });
}

void TournamentsHall::OnClose() {
  // A second click during the 0.7 seconds of the slide would otherwise move the board again from
  // where it is.
  if (std::exchange(_isClosing, true)) return;
  Get<FadeGroup>()->interactable = false;
  Tween::MoveLocalBy(_board, {0, 1150}, 0.7).Ease(Ease::InBack).OnDone({this, &TournamentsHall::DestroyPopup});
}

// Shows one page and hides the other. The tab of the open page is disabled and faded to 0.7, so it
// can't be clicked again while its page is up.
void TournamentsHall::ShowSection(const Ref<Object>& section) {
  for (auto [page, tab] : {std::pair{ChampionsSection, ChampionsTab}, {TournamentsSection, TournamentsTab}}) {
    page->SetActive(page == section);
    tab->SetEnabled(page != section);
    setTabAlpha(tab, page == section ? 0.7f : 1);
    tab->GetObject().Find("selected")->SetActive(page == section);
  }
}

// ---- The tournaments

void TournamentsHall::OnTournamentsTab() {
  // The flag goes up before the request is sent, so coming back to the tab doesn't start a second
  // round of asking.
  if (!std::exchange(isTournamentsInitialized, true)) {
    // Needs no check for an answer: once one has come the loader is hidden, and the new text goes
    // unseen.
    After(LongestLoading, this, [this] { TournamentsProps.LoaderTournaments->Get<Text>()->Set(Later); });
    AskUntilAnswered({this, [this](Action<> onFailed) {
                        auto take = [=, this](auto answer, auto error) {
                          // An answer that comes with an error counts as a failure, and onFailed
                          // hands it back to AskUntilAnswered.
                          answer && !error ? onGetActiveTournaments(*answer) : onFailed();
                        };
                        HttpProvider::PostData<objectLogic::TournamentsHallResponse>(
                            httpAPICommand::GET_ACTIVE_TOURNAMENTS)
                            ->onResult({this, take})
                            ->Send();
                      }});
  }
  ShowSection(TournamentsSection);
}

// Fills the tab once, from the first good answer; later changes come in through OnEnded. An
// exception on the way is logged and takes the whole pop-up down without the closing slide.
void TournamentsHall::onGetActiveTournaments(const objectLogic::TournamentsHallResponse& answer) try {
  auto& tab = TournamentsProps;
  tab.LoaderTournaments->SetActive(false);
  for (auto& tournament : answer.TournamentsHallList) {
    auto row = Object::Copy(tab.TournamentRow, tab.ContentContainer)->Get<TournamentHallRow>();
    row->parent = this;
    row->BindData(tournament);
  }
  ShowWhetherAnyRuns();
} catch (const std::exception& failure) {
  log::Error(std::string(failure.what()));
  DestroyPopup();
}

// The titles and the list show while at least one row is active, otherwise the picture for no
// tournaments does. Hidden rows are fetched as well, but don't count as running.
void TournamentsHall::ShowWhetherAnyRuns() {
  auto& tab = TournamentsProps;
  auto rows = tab.ContentContainer->GetAllInChildren<TournamentHallRow>(true);
  bool doesAnyRun = std::ranges::any_of(rows, [](auto& row) { return row->GetObject().IsActive(); });
  tab.TitlesPanel->SetActive(doesAnyRun);
  tab.PanelContent->SetActive(doesAnyRun);
  tab.NoTournamentsSprite->SetActive(!doesAnyRun);
}

// Hides the list at once if the last row has ended, then judges again when the running tournaments
// are known. New rows get the same parent and data as those of the first answer.
void TournamentsHall::OnEnded() {
  ShowWhetherAnyRuns();
  auto fill = [this](TournamentHallRow& row, auto& tournament) {
    row.parent = this;
    row.BindData(tournament);
  };
  auto& tab = TournamentsProps;
  // tab is caught by reference, which holds after the method returns because it names a member and
  // not a local. fill is a local and is copied.
  TournamentLooks::AwaitNext(this, _next, {this, [=, this, &tab](const TournamentLooks::Tournaments& running) {
                                             TournamentLooks::ReplaceEnded<TournamentHallRow>(
                                                 tab.ContentContainer, tab.TournamentRow, running, fill);
                                             ShowWhetherAnyRuns();
                                           }});
}

void TournamentsHall::OnShowInfo() {
  TournamentsProps.InfoContainer->SetActive(true);
  // The slider is set up on the first opening only, after its container has been switched on. Its
  // number of pages is the number of children under "pages".
  if (!std::exchange(infoSliderInitialized, true))
    ScrollSnapRect->InitSlider(ScrollSnapRect->GetObject().FindDeep("pages")->ChildCount());
}

// ---- The champions

void TournamentsHall::OnChampionsTab() {
  // Until an answer has been taken, each visit to the tab asks again. Several requests may thus be
  // on their way, and OnChampions takes the first good answer.
  if (!isChampionsInitialized) AskForChampions();
  ShowSection(ChampionsSection);
}

void TournamentsHall::AskForChampions() {
  // The handler is in place before the request goes out, so that the answer finds it.
  socketProvidor::socketDelegate(socketDelegateEnum::GET_CHAMPIONS) = {this, &TournamentsHall::OnChampions};
  socketProvidor::emitSocket(socketAPIcommand::GET_CHAMPIONS, std::make_shared<objectLogic::EmptyRequest>(),
                             socketDelegateEnum::GET_CHAMPIONS);
}

void TournamentsHall::OnChampions(std::shared_ptr<convertableObjects> answer,
                                  std::shared_ptr<objectLogic::SocketAPIerror> error) try {
  constexpr double SecondsToAskAgain = 3;
  // Drops answers to repeated requests. CountDownTheDay lowers the flag at the end of the day,
  // which is what lets a new answer in.
  if (isChampionsInitialized) return;
  if (error) After(SecondsToAskAgain, this, {this, &TournamentsHall::AskForChampions});
  auto champions = std::dynamic_pointer_cast<objectLogic::ChampionsResponse>(answer);
  if (!champions) return;  // those of the day before stay meanwhile
  _championsResponse = champions;
  isChampionsInitialized = true;
  // The server sends the time that is left, not a moment: 90000 puts the end a minute and a half
  // from now. A value of 0 or less leaves the header's end as it was.
  if (auto left = std::chrono::milliseconds(_championsResponse->timeLeftInterval); left.count() > 0 && header::instance)
    header::instance->LeaderBoardTimeExpiration = Clock::Utc() + left;
  // Shows the time at once instead of at the next tick. The flag is already up here, so if the end
  // has passed, this call can start the next request.
  CountDownTheDay();
  auto prize = _championsResponse->cotdTotalWin;
  // A prize of 0 leaves the field blank rather than showing a zero.
  ChampionsProps.PrizeAmount->Set(prize > 0 ? ToText(prize, "N0") : "");
  ShowChampions();
  ShowLeaders();
} catch (const std::exception& failure) {
  log::Error(std::string(failure.what()));
  DestroyPopup();
}

// Works on the header's own end of day by reference, so moving it here moves it for whoever else
// reads it. If the end passed two seconds ago, adding 24 hours leaves 23:59:58 on the clock.
void TournamentsHall::CountDownTheDay() {
  if (!header::instance) return;
  auto& end = header::instance->LeaderBoardTimeExpiration;
  if (end == UtcTime()) return;  // nobody has told yet
  if (end < Clock::Utc()) {
    end += std::chrono::hours(24);
    // Lowering the flag and asking belong together: OnChampions refuses answers while the flag is
    // up. If it is already down, a request has been made before, and the tick adds no other.
    if (std::exchange(isChampionsInitialized, false))
      AskForChampions();  // the leaders of the day are its champions now
  }
  ChampionsProps.LeaderTimeLeft->Set(TimeUtils::ToClockString(end - Clock::Utc()));
}

void TournamentsHall::ShowChampions() {
  auto& tab = ChampionsProps;
  auto champions = ChampionsByWin(*_championsResponse);
  // Takes the place of the loading text or of the request to try later. The label is shown only if
  // no champion is left after the filtering.
  tab.LoaderChampions->Set("No champions yet");
  tab.LoaderChampions->GetObject().SetActive(champions.empty());
  tab.ChampionsSeeAll->SetActive(!champions.empty());
  // The full list was made from the previous answer, so the next click must build it anew.
  isChampionsSeeAllInitialized = false;
  // 0 stands for having no group. The test for more than 0 below then keeps a champion whose id is
  // 0 from passing as the player's own.
  int ownGroup = GameState::user->group ? GameState::user->group->id : 0;
  List(ForTheBoxes(champions, [&](auto& champion) { return ownGroup > 0 && champion.id == ownGroup; }),
       tab.ChampionBoxTemplate, tab.ChampionsContainer);
}

void TournamentsHall::ShowLeaders() {
  auto& tab = ChampionsProps;
  auto& group = _championsResponse->groupRanks;
  // A missing group becomes an empty list, so the rest of the method needs no case for it. Unlike
  // the champions, the leaders keep the order in which the server sent them.
  auto leaders = group ? group->players : std::vector<objectLogic::RankUser>();
  tab.LoaderLeaders->Set("Nobody has played yet");
  tab.LoaderLeaders->GetObject().SetActive(leaders.empty());
  tab.LeadersSeeAll->SetActive(!leaders.empty());
  isLeadersSeeAllInitialized = false;
  // Having leaders implies having a group, which is why group can be read here without a check.
  if (!leaders.empty()) tab.LeadersGroup->Set(group->name);
  List(ForTheBoxes(leaders, [](auto& player) { return player.guid == GameState::user->guid; }), tab.LeaderBoxTemplate,
       tab.LeadersContainer);
}

Ref<Object> TournamentsHall::SeeAllPage(int page) const {
  return page == 0 ? ChampionsProps.ChampionSeeAllObject : ChampionsProps.LeadersSeeAllObject;
}

// Its buttons show only once there is something to list.
void TournamentsHall::OnSeeAllClick(int page) {
  auto& tab = ChampionsProps;
  // The full list is built on the first click after each answer, and without the limit of three.
  // Later clicks just slide the filled sheet in.
  if (page == 0 && !std::exchange(isChampionsSeeAllInitialized, true))
    List(ChampionsByWin(*_championsResponse), tab.ChampionRowTemplate, tab.ChampionsSeeAllPanel);
  if (page == 1 && !std::exchange(isLeadersSeeAllInitialized, true))
    List(_championsResponse->groupRanks->players, tab.LeadersRowTemplate, tab.LeadersSeeAllPanel);
  auto sheet = SeeAllPage(page);
  sheet->SetActive(true);
  // A slide out may still be running; its end would switch the sheet off while the player is
  // looking at it.
  Tweens::KillOf(sheet);
  Tween::MoveLocalX(sheet, 0, SeeAllSeconds);
}

void TournamentsHall::OnBackFromSeeAll(int page) {
  auto sheet = SeeAllPage(page);
  Tweens::KillOf(sheet);
  // The sheet is switched off only when it has reached its place aside, so the whole slide is
  // seen.
  Tween::MoveLocalX(sheet, SeeAllAside, SeeAllSeconds).OnDone([sheet] { sheet->SetActive(false); });
}

void TournamentsHall::OnLeaderboardInfo() {
  PopupManager::OpenPopup(Popup::New()
                              ->WithName("LEADERBOARD_INFO")
                              ->WithPrefab(infoTemplate)
                              ->WithParent(neighbours::mainCanvas())
                              ->WithNotification(PopupShowNotification::All));
}

}  // namespace UIlogic
