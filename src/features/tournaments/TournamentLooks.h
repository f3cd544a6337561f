// What the tournaments' screens show alike.
#pragma once

#include "core/Names.h"
#include "engine/drawing/Graphic.h"
#include "records/tournaments/TournamentRecords.h"

namespace TournamentLooks {

std::string OwnId();  // as standings name the player
bool IsLocked(int unlockLevel);
bool IsInLobby(int machine);  // a tournament may name one that the server doesn't offer at present
void ShowFace(const Ref<Image>& image, const std::string& picture, bool isOwn);
void GoToMachine(int id);  // fetches it first, if need be

// Soon after a tournament has ended the next of its name begins, and takes the ended row's place in an open list.
using Tournaments = std::vector<Shared<objectLogic::TournamentsHall>>;
void AwaitNext(Component* list, Job& question, Action<const Tournaments&> take);

template <class Row>
void ReplaceEnded(const Ref<Object>& rows, const Ref<Object>& look, const Tournaments& running,
                  const std::function<void(Row&, const Shared<objectLogic::TournamentsHall>&)>& fill) {
  for (auto& ended : rows->GetAllInChildren<Row>(true)) {
    auto isNext = [&](auto& each) { return each && !each->gameIDs.empty() && each->name == ended->TournamentName(); };
    auto next = std::ranges::find_if(running, isNext);
    if (ended->GetObject().IsActive() || next == running.end()) continue;
    auto row = Object::Copy(look, ended->GetObject().Parent());
    row->SetIndex(ended->GetObject().Index());
    fill(*row->template Get<Row>(), *next);
    ended->GetObject().Destroy();
  }
}

}  // namespace TournamentLooks
