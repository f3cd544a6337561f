/*
 * Sends two kinds of request that differ in how they fail. The ranking's callback is called either
 * way, with null for a failure, so the asker can stop waiting. The picture's callback hears only
 * of success, and failures are logged.
 */
#include "features/albums/master/CommunicationManager.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "network/FetchFile.h"
#include "network/HttpProvider.h"
#include "network/httpAPICommand.h"

using objectLogic::AlbumRankingData;

void CommunicationManager::RequestStampsMasterData(Action<std::shared_ptr<AlbumRankingData>> callback) {
  HttpProvider::PostData<AlbumRankingData>(httpAPICommand::GET_ALBUM_RANKINGS)
      ->onResult(
          [callback](std::shared_ptr<AlbumRankingData> ranking, std::shared_ptr<objectLogic::HttpAPIError> error) {
            // With neither an error nor an answer the problem stays empty, and the callback gets
            // null without a log line.
            std::string problem = error ? error->ToString() : ranking ? ranking->error.value_or("") : "";
            if (!problem.empty()) log::Error("CommunicationManager: Error in 'getData', ex -> " + problem);
            callback(problem.empty() ? ranking : nullptr);
          })
      ->Send();
}

void CommunicationManager::RequestImage(const std::string& url, Action<const HttpAnswer&> callback) {
  if (url.empty()) return log::Error("CommunicationManager: URL is empty!");
  FetchFile(url, [url, callback](const HttpAnswer& answer) {
    // The whole-number division keeps the hundreds: 204 gives 2 and passes, 304 gives 3 and fails.
    if (answer.status / 100 == 2) return callback(answer);
    log::Error("{0}: {1} - Error in response for {2}, URL -> {3}", "CommunicationManager", "RequestImage",
               answer.answered ? ToText(answer.status) : answer.problem, url);
  });
}
