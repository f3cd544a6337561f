/*
 * Turns the command line into an Options, reading from left to right over the defaults. An option
 * that takes a value fetches it through one local function, which also moves the loop past it. The
 * first thing that can't be understood ends the reading with std::invalid_argument, so a caller
 * gets complete options or none.
 */
#include "app/Options.h"

#include <charconv>
#include <cmath>

namespace {

float ReadNumber(const std::string& option, std::string_view text) {
  float number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // The whole text must be used up: "5s" stops at the s and is refused. An empty text is an error
  // of from_chars, which also reads "inf" and "nan"; hence the check for finite numbers. Zero
  // passes.
  if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(number) || number < 0)
    throw std::invalid_argument(option + " wants a number, not \"" + std::string(text) + "\"");
  return number;
}

}  // namespace

Options Options::Read(const std::vector<std::string>& arguments) {
  Options options;
  for (size_t i = 0; i < arguments.size(); ++i) {
    const std::string& option = arguments[i];
    // Moving i here keeps the loop from taking the value for an option. The option itself was
    // bound before, so messages still name it.
    auto value = [&]() -> const std::string& {
      if (i + 1 == arguments.size()) throw std::invalid_argument(option + " wants a value");
      return arguments[++i];
    };
    if (option == "--config") {
      options.configAddress = value();
    } else if (option == "--size") {
      const std::string& size = value();
      auto x = size.find('x');
      if (x == std::string::npos) throw std::invalid_argument("--size wants a size as 1280x720");
      // For "1560x720" x is 4, which gives "1560" and "720".
      options.windowSize = {ReadNumber(option, std::string_view(size).substr(0, x)),
                            ReadNumber(option, std::string_view(size).substr(x + 1))};
      if (options.windowSize.x < 100 || options.windowSize.y < 100) throw std::invalid_argument("--size is too small");
    } else if (option == "--no-window") {
      options.hasWindow = false;
    } else if (option == "--developer") {
      options.isDeveloper = true;
    } else if (option == "--player") {
      const std::string& kind = value();
      if (kind != "new" && kind != "veteran") throw std::invalid_argument("--player wants new or veteran");
      options.isVeteran = kind == "veteran";
    } else if (option == "--anew") {
      options.beginsAnew = true;
    } else if (option == "--switch") {
      options.switches.insert(value());
    } else if (option == "--line") {
      const std::string& kind = value();
      if (kind != "phone" && kind != "slow") throw std::invalid_argument("--line wants phone or slow");
      options.line = desk::PhoneLine(1, kind == "slow" ? desk::PhoneLine::Slow : desk::PhoneLine::Usual);
    } else if (option == "--link") {
      options.link = value();
    } else if (option == "--tap") {
      options.taps.push_back(value());
    } else if (option == "--picture") {
      options.picture = value();
    } else if (option == "--after") {
      options.after = ReadNumber(option, value());
    } else {
      throw std::invalid_argument("There is no option " + option + "; see ./play --help");
    }
  }
  return options;
}
