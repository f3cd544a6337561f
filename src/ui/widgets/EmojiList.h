// The emoji that notifications put in front of their texts.
#pragma once

// Names emoji as string constants, so that code can use them without typing the characters. The
// names follow the short names of Unicode's CLDR, such as MrsClaus for U+1F936. Each is a plain C
// string, so joining two with + doesn't compile: one side has to be a std::string. In UTF-8 they
// take several bytes, for example four for GrinningFace and three for Sparkles, so a length in
// bytes is not a count of characters.
class EmojiList {
 public:
  static constexpr const char* GrinningFace = "😀";
  static constexpr const char* BackhandIndexPointingUp = "👆";
  static constexpr const char* FaceWithTearsOfJoy = "😂";
  static constexpr const char* VictoryHand = "✌";
  static constexpr const char* WinkingFace = "😉";
  static constexpr const char* ThumbsUp = "👍";
  static constexpr const char* CryingFace = "😢";
  static constexpr const char* OncomingFist = "👊";
  static constexpr const char* LoudlyCryingFace = "😭";
  static constexpr const char* KissMark = "💋";
  static constexpr const char* Skull = "💀";
  static constexpr const char* RedHeart = "❤";
  static constexpr const char* Alien = "👽";
  static constexpr const char* Zzz = "💤";
  static constexpr const char* Man = "👨";
  static constexpr const char* Bomb = "💣";
  static constexpr const char* Woman = "👩";
  static constexpr const char* GemStone = "💎";
  static constexpr const char* BabyAngel = "👼";
  static constexpr const char* BirthdayCake = "🎂";
  static constexpr const char* SantaClaus = "🎅";
  static constexpr const char* GlobeWithMeridians = "🌐";
  static constexpr const char* MrsClaus = "🤶";
  static constexpr const char* House = "🏠";
  static constexpr const char* Mage = "🧙";
  static constexpr const char* Castle = "🏰";
  static constexpr const char* FlexedBiceps = "💪";
  static constexpr const char* Automobile = "🚗";
  static constexpr const char* BackhandIndexPointingLeft = "👈";
  static constexpr const char* GlowingStar = "🌟";
  static constexpr const char* Sparkles = "✨";
  static constexpr const char* WrappedGift = "🎁";
  static constexpr const char* Trophy = "🏆";
  static constexpr const char* MilitaryMedal = "🎖";
  static constexpr const char* SportsMedal = "🏅";
  static constexpr const char* MoneyBag = "💰";
  static constexpr const char* HeavyDollarSign = "💲";
};
