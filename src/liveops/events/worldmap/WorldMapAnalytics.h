#pragma once

#include <string>

#include "liveops/events/kit/EventWallet.h"

// The reports that only the world map sends.
namespace vellicor::worldmap {

class WorldMapEvent;

namespace Analytics {

void CurrencyGot(const WorldMapEvent& event, uint32_t value, const events::IncomeSource& source);
void CurrencySpent(const WorldMapEvent& event, uint32_t value, const std::string& levelId, uint32_t levelNum);
void SegmentChanged(uint32_t segment);

}  // namespace Analytics
}  // namespace vellicor::worldmap
