// Fetches the album's ranking, and pictures for whoever asks.
#pragma once

#include "core/VoraSingleton.h"
#include "engine/network/Http.h"
#include "records/albums/RankingRecords.h"

class CommunicationManager : public VoraSingleton<CommunicationManager> {
 public:
  void RequestStampsMasterData(Action<std::shared_ptr<objectLogic::AlbumRankingData>> callback);  // none: it failed
  void RequestImage(const std::string& url, Action<const HttpAnswer&> callback);                  // only on success
};
