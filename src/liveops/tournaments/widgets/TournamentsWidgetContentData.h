#pragma once

#include "ui/cards/JexoPromoWidgetContentData.h"

namespace vellicor::tournaments {

struct TournamentsWidgetContentData : ui::cards::JexoAbstractWidgetContentData {
    explicit TournamentsWidgetContentData(const JexoId& id) : JexoAbstractWidgetContentData(id) {}

    std::shared_ptr<Sprite> Icon;  // may be null
    // These two are null unless the tournament is locked, or is about to unlock.
    std::shared_ptr<ui::cards::JexoPromoWidgetContentData> PromoData;
    std::shared_ptr<Template> LockedStateContent;
};

}  // namespace vellicor::tournaments
