// The tiles of the lobby's grid by their machine, and the machines' own pictures.
#pragma once

#include "core/VoraMonoton.h"
#include "engine/drawing/Sprite.h"
#include "engine/motion/Routine.h"

class LobbySlotIcon;

namespace UIlogic {

class LobbySlotIcons : public VoraMonoton<LobbySlotIcons> {
 public:
  static constexpr const char* ICONS_PATH = "slotsIcons/";

  void AddSlotIcon(const Ref<LobbySlotIcon>& tile) { allSlotsIcons.push_back(tile); }
  int SlotIconCount() const { return static_cast<int>(allSlotsIcons.size()); }
  void UpdateSlotData() const { Refresh(allSlotsIcons); }
  static void Refresh(const std::vector<Ref<LobbySlotIcon>>& tiles);  // each with its entry of the catalogue

  Ref<LobbySlotIcon> GetCurrentSlotIcon(const std::string& id) const;
  Ref<LobbySlotIcon> GetSlotIcon(int id) const { return GetCurrentSlotIcon(std::to_string(id)); }
  std::string RecentMachineOr(const std::string& other) const;  // as long as it has a tile
  void GoToSlotIconOnLobbyByIdAndClick(const std::string& id) const;
  void Play(const std::string& id);  // as a PLAY elsewhere promises: one that has to be fetched opens by itself
  void Lead(const std::string& id);  // there without a tap: not away from what the player has opened meanwhile

  void LoadSlotIconsSprites();                                  // and keeps them
  static SpritePtr GetSlotIconSprite(const std::string& name);  // "icon_1128"
  static SpritePtr GetSlotIconSprite(int id) { return GetSlotIconSprite("icon_" + std::to_string(id)); }

 private:
  Routine LeadWhenFree(std::string id) const;

  std::vector<Ref<LobbySlotIcon>> allSlotsIcons;  // in the catalogue's order
  std::map<std::string, SpritePtr> _slotIconsDictionary;

  BOOST_DESCRIBE_CLASS(LobbySlotIcons, (Component), (), (), ())
};

}  // namespace UIlogic

using UIlogic::LobbySlotIcons;
