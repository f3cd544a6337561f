// The game's logger: one line of text for each record, errors uploaded to the server at a measured pace, and a console
// that only developers see.
#pragma once

#include <concepts>
#include <exception>
#include <string>
#include <typeinfo>

#include "core/Names.h"
#include "engine/basics/Format.h"

// A class's full name with dots, as log texts have it: "Features.NewsFeed.NewsItem".
std::string ClassName(const std::type_info& type);
template <class T>
std::string ClassName(const T& object) {
  return ClassName(typeid(object));
}

// Type and message of an exception.
std::string ExceptionText(const std::exception& error);

class log {
 public:
  // With values, the text is a pattern: log::Error("{0}: no such prize: {1}", Me, id). Callers begin it with their
  // class's name and a colon.
  template <class Text, class... Values>
  static void Error(const Text& text, const Values&... values) {
    Write(LogLevel::Error, text, values...);
  }
  template <class Text, class... Values>
  static void Warning(const Text& text, const Values&... values) {
    Write(LogLevel::Warning, text, values...);
  }
  static void logMsg(LogLevel level, const std::string& msg, const std::string& customMessage = {},
                     bool writeToAL = true, bool writeToConsole = true);
  static void logMsg(LogLevel level, const std::exception& msg, const std::string& customMessage = {},
                     bool writeToAL = true, bool writeToConsole = true);
  // Takes nothing but a bool, since a text would pass for one.
  template <class Message>
  static void logMsg(LogLevel level, const Message& msg, std::same_as<bool> auto writeToAL) {
    logMsg(level, msg, std::string(), writeToAL);
  }

  static void logDebug(const std::string& msg);  // to the server, when debug mode is on
  static void logSocketAPIerror(const std::string& socketAPICommand, const std::string& msg,
                                const std::string& customMsg, const std::string& trace);

  static bool CheckForIgnoredErrors(const std::string& errorMsg);
  static bool Contains(std::string_view source, std::string_view toCheck);  // ignoring letter case
  static bool IsConsoleOn();  // players have none: what only goes there need not be written
  static void WriteToConsole(LogLevel level, const std::string& msg);
  static void DebugLog(LogLevel level, const std::string& msg);
  static void LogCallback(const std::string& condition, const std::string& stackTrace, LogLevel level);

 private:
  template <class Text, class... Values>
  static void Write(LogLevel level, const Text& text, const Values&... values) {
    if constexpr (sizeof...(Values) > 0)
      logMsg(level, Format(text, values...));
    else
      logMsg(level, text);  // whatever braces it has; an exception, too
  }
};
