// Whoever answers or listens takes what they need of three things, in this order: the casino, what it is about, and the
// player.
//
//   casino.OnWin(CountSpin);                    // void CountSpin(Casino&, const Spin&, Player&)
//   casino.On("pets/get_all_pets", AllPets);    // Json AllPets(Player&)
#pragma once

#include <type_traits>

namespace desk {

class Casino;
class Player;

template <typename Function, typename About>
decltype(auto) CallWith(Function& function, Casino& casino, About& about, Player& player) {
  if constexpr (std::is_invocable_v<Function&, Casino&, About&, Player&>)
    return function(casino, about, player);
  else if constexpr (std::is_invocable_v<Function&, About&, Player&>)
    return function(about, player);
  else if constexpr (std::is_invocable_v<Function&, Casino&, Player&>)
    return function(casino, player);
  else if constexpr (std::is_invocable_v<Function&, Casino&, About&>)
    return function(casino, about);
  else if constexpr (std::is_invocable_v<Function&, About&>)
    return function(about);
  else if constexpr (std::is_invocable_v<Function&, Player&>)
    return function(player);
  else if constexpr (std::is_invocable_v<Function&, Casino&>)
    return function(casino);
  else
    return function();
}

}  // namespace desk
