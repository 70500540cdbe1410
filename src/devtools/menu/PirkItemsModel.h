#pragma once

#include "devtools/menu/PirkController.h"

namespace vellicor::devtools {

// The registered pages in the tester's order. A view lays out its tabs again when the revision has moved.
class PirkItemsModel : public Object {
public:
    using Source = std::function<PirkController::Items()>;

    // `dataChanged` saves the data. Without a source, the pages are those of the controller.
    PirkItemsModel(ViewData& data, Action dataChanged, Source source = {});

    void Attach();
    void Detach();

    const PirkController::Items& Items();
    bool Contains(const IPirkItem* page) const;
    int Revision() const { return _revision; }
    void Invalidate() { ++_revision; }

    bool IsHidden(const IPirkItem* page) const;
    bool IsFavorite(const IPirkItem* page) const;
    void ToggleFavorite(const IPirkItem* page);

    Event<> Changed;  // a page was added or removed

private:
    bool Register(const std::shared_ptr<IPirkItem>& page);  // returns true if the stored order has grown
    void OnItemAdded(IPirkItemCommon* item);
    void OnItemRemoved(IPirkItemCommon* item);

    ViewData& _data;
    Action _dataChanged;
    Source _source;
    PirkController::Items _registered, _ordered;
    bool _isAttached = false;
    int _revision = 0, _orderedRevision = -1;
};

}  // namespace vellicor::devtools
