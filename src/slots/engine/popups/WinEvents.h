// Wins are told to all outside services.
#pragma once

#include "player/analytics/ClientEventManager.h"

inline void ReportWin(const char* event) {
  ClientEventManager::SendEvent(event,
                                AnalyticType::Attribution | AnalyticType::AnalyticsService | AnalyticType::PushEvents);
}
