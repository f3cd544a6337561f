// The folder in which the game keeps its player and settings, for as long as this lives. Each game writes whole files
// from what it has in memory, so two in one folder would undo each other's evening.
#pragma once

#include <string>

class DataFolder {
 public:
  DataFolder();
  ~DataFolder();
  DataFolder(const DataFolder&) = delete;
  DataFolder& operator=(const DataFolder&) = delete;

  bool IsTaken() const { return _isTaken; }  // by another game; never, where nothing can be written
  bool IsReadOnly() const { return _isReadOnly; }
  bool UseCopy();  // of what is kept there now. It goes with this

 private:
  int _lock;  // falls with the program, however that ends
  bool _isTaken, _isReadOnly;
  std::string _copy;
};
