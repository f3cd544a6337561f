// What the stand-in server says while a game starts: where its servers are, how it is designed, and who plays.
#pragma once

namespace desk {

class Casino;
class Player;

constexpr const char* EventVersion = "_v3";
constexpr const char* ConfigurationPath = "config/config.xml";  // below the server's address

void AnswerLogins(Casino& casino);
bool IsMorning(Player& player);  // the first login of a day, which has its gifts

}  // namespace desk
