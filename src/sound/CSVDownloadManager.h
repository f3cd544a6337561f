// For those who balance the sounds: a spreadsheet names sounds and the volumes they shall have, and replaces the
// volumes of the game while it runs.
#pragma once

#include "core/VoraMonoton.h"
#include "engine/motion/Routine.h"

class CSVDownloader {
 public:
  // Hands over the text, or an empty one when there is none.
  static Routine DownloadData(std::string address, Action<const std::string&> done);
};

// Reads a sheet a few lines a frame: the first column is a sound's name, the last one its volume.
class CSVParsingHandler : public Component {
 public:
  int progress = 0;  // 0 to 100

  void PostDownload(const std::string& text);
  void Stop() { _parsing.Stop(); }

 private:
  Routine Parse(std::string text);
  Routine _parsing;
  BOOST_DESCRIBE_CLASS(CSVParsingHandler, (Component), (), (), ())
};

class CSVDownloadManager : public VoraMonoton<CSVDownloadManager> {
 public:
  static constexpr const char* fileIdentifier = "soundVolumesSheet";  // the setting that holds the address
  static std::string URL();                                           // of the sheet in CSV form

  bool _enabledAudioOverriding = false;
  void DownloadCSV();

 protected:
  void OnStart() override;

 private:
  Ref<CSVParsingHandler> _csvParsingHandler;
  Routine _downloading;
  BOOST_DESCRIBE_CLASS(CSVDownloadManager, (Component), (_enabledAudioOverriding, DownloadCSV), (), ())
};
