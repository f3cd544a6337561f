// Small things that all screens of the album do alike.
#pragma once

#include "core/Names.h"
#include "engine/platform/Sound.h"
#include "engine/scene/Object.h"
#include "engine/text/Text.h"
#include "records/analytics/GameEvent.h"
#include "ui/Popup.h"

enum class AssetBundleControllerType : int;

namespace AlbumHelp {

bool IsClawSwitchedOn();  // else duplicates are only shown, with what they are worth
void UnloadUnlessWanted(
    std::initializer_list<AssetBundleControllerType> packages);  // by a pop-up, up, queued or opening
void Refresh();                                                  // an album that is open asks the server again
std::vector<UtcTime> NextEnds();  // of the album and its glossy collections, whose duplicates go with them

// A pop-up over the main canvas, of which all others are told.
PopupPtr Request(std::string name, AnyData data = {});

std::string PrizeText(std::int64_t totalWin, const std::string& totalWinStr);

void PlayAfter(double seconds, Owner owner, const SoundClipPtr& clip, float volume = 1);

void ShowFirst(const std::vector<Ref<Object>>& objects, int count);  // and hides the rest
void ShowOnly(const std::vector<Ref<Object>>& objects, int index);
void ShowBadge(const Ref<Object>& badge, bool isShown, const std::string& text);  // in the label below it

// "x5" for each of the stamp types from 10 on; a dash for one that the table lacks.
void WriteByStampType(const std::vector<Ref<Text>>& labels, const std::map<std::string, int>& table);

void Report(const char* screen, GameEvent::Words element, EventNameTypes name, GameEvent::Number win = {});

}  // namespace AlbumHelp
