#pragma once

#include "devtools/menu/PirkBadgeHandler.h"
#include "devtools/menu/PirkController.h"
#include "engine/text/Text.h"

namespace vellicor::devtools {

class IPirkAlertBorder {
public:
    virtual ~IPirkAlertBorder() = default;
    virtual void SetAlert(int alerts, DateTime lastAlertTime) = 0;
};

// Feeds a floating view with the number of unread alerts, and with the lines that pages offer for its kind. The label
// and the border may be null; without a border, the label also shows the number.
class PirkCommonDataText : public Object {
public:
    PirkCommonDataText(Text* label, PirkViewType viewType, PirkBadgeHandler& badges, IPirkAlertBorder* border)
        : _label(label), _viewType(viewType), _badges(&badges), _border(border) {}

    void OnShow(const PirkController::Items& pages);
    void OnHide();
    void Poll();  // asks the data that can't tell of its changes

    Action RebuildDataListener;

private:
    void Rebuild();

    Ref<Text> _label;
    PirkViewType _viewType;
    Ref<PirkBadgeHandler> _badges;
    Ref<IPirkAlertBorder> _border;
    std::vector<std::shared_ptr<IPirkCommonData>> _entries;
};

}  // namespace vellicor::devtools
