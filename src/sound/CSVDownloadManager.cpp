/*
 * Fetches a sheet of sound volumes and feeds it line by line into SoundsVolumeConfig. DownloadCSV
 * drops the earlier volumes and starts the download, which passes its text to PostDownload, and
 * Parse then reads it over several frames. A missing address or a failed request arrives there as
 * an empty text, and nothing is parsed.
 */
#include "sound/CSVDownloadManager.h"

#include <charconv>

#include "core/configurationManager.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "network/FetchFile.h"
#include "sound/SoundsVolumeConfig.h"

REGISTER_COMPONENT(CSVParsingHandler);
REGISTER_COMPONENT(CSVDownloadManager);

namespace {

constexpr int LinesPerFrame = 16;

// The whole text has to be a finite number, apart from spaces around it: " 0.3 " gives 0.3, while
// "0.3x", "inf" and an empty text give nothing. The decimal sign is a point in any locale.
std::optional<float> ReadNumber(std::string_view text) {
  while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
  while (!text.empty() && text.back() == ' ') text.remove_suffix(1);
  float number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(number)) return {};
  return number;
}

void TakeLine(const std::vector<std::string>& columns) {
  // There is at least one column, because a line end closes one. A blank line yields a single
  // empty column, which is no number and is passed over.
  if (auto volume = ReadNumber(columns.back())) SoundsVolumeConfig::AddConfig(columns.front(), *volume);
}

}  // namespace

// ---- Download

std::string CSVDownloadManager::URL() {
  return configurationManager::GetConfigValue(fileIdentifier).value_or("");
}

void CSVDownloadManager::OnStart() {
  _csvParsingHandler = GetObject().GetOrAdd<CSVParsingHandler>();
  DownloadCSV();
}

void CSVDownloadManager::DownloadCSV() {
  if (!_enabledAudioOverriding) return;
  // Both routines stop before the volumes are cleared. Otherwise an older sheet could still add
  // its lines among the new ones.
  _downloading.Stop();
  _csvParsingHandler->Stop();
  SoundsVolumeConfig::ClearDictionary();
  _downloading =
      Start(this, CSVDownloader::DownloadData(URL(), {_csvParsingHandler.Get(), &CSVParsingHandler::PostDownload}));
}

Routine CSVDownloader::DownloadData(std::string address, Action<const std::string&> done) {
  if (address.empty()) {
    log::Error("CSVDownloader: Missing CSV's URL!");
    done({});
    co_return;
  }
  co_await NextFrame{};
  log::logMsg(LogLevel::Log, "CSVDownloader: Started downloading CSV file...");
  auto answer = std::make_shared<HttpAnswer>();
  Job answered = Job::Make();
  // The callback holds its own share of the answer, so that it has somewhere to write even if the
  // routine was stopped meanwhile. It stores the answer before completing the job, because the
  // routine reads it right after the wait.
  FetchFile(address, [answer, answered](const HttpAnswer& arrived) mutable {
    *answer = arrived;
    answered.Complete();
  });
  co_await answered;
  if (!answer->answered) {
    log::Error("CSVDownloader: Error downloading CSV file!");
    done({});
    co_return;
  }
  log::logMsg(LogLevel::Log, "CSVDownloader: Downloaded CSV file!");
  done(answer->body + "\r");  // the last line may lack its end
}

// ---- Reading

void CSVParsingHandler::PostDownload(const std::string& text) {
  if (!text.empty()) _parsing = Start(this, Parse(text));
}

// Between quotes, commas and line ends belong to the column. Lines may end as on any system.
Routine CSVParsingHandler::Parse(std::string text) {
  progress = 0;
  for (int i = 0; i < 3; ++i) co_await NextFrame{};
  std::vector<std::string> columns;
  std::string column;
  bool isInQuotes = false, hasQuotes = false;
  int line = 0;
  for (size_t at = 0; at < text.size(); ++at) {
    char letter = text[at];
    bool endsLine = !isInQuotes && (letter == '\r' || letter == '\n');
    bool endsColumn = endsLine || (!isInQuotes && letter == ',');
    if (!endsColumn) {
      if (letter == '"') {
        // A doubled quote flips this twice and changes nothing in effect, but both marks stay in
        // the column: "a ""big"" win" becomes a ""big"" win.
        isInQuotes = !isInQuotes;
        hasQuotes = true;
      }
      column += letter;
      continue;
    }
    // Cuts the first and last letter, taking them for the enclosing quotes. A column can't end
    // inside quotes, so it holds at least two here and the length can't go below zero.
    if (std::exchange(hasQuotes, false)) column = column.substr(1, column.size() - 2);
    columns.push_back(std::exchange(column, {}));
    if (!endsLine) continue;
    // Takes a carriage return and line feed as one end, or a blank line would follow and the line
    // count would run double.
    if (letter == '\r' && at + 1 < text.size() && text[at + 1] == '\n') ++at;
    if (line > 0) TakeLine(columns);  // the first one holds the headings
    columns.clear();
    progress = static_cast<int>((at + 1) * 100 / text.size());
    if (++line % LinesPerFrame == 0) co_await NextFrame{};
  }
  progress = 100;
  log::logMsg(LogLevel::Log, "CSVParsingHandler: Finished setting CSV file!");
}
