#pragma once

#include <map>

#include "devtools/menu/PirkBadgeHandler.h"
#include "devtools/menu/PirkItemsModel.h"
#include "devtools/menu/views/PirkViewBase.h"
#include "engine/assets/Template.h"

namespace vellicor::devtools {

// The menu's root on the screen, which exists only while the menu is on. It shows one view at a time, and owns the
// tester's settings and the order of the pages.
class PirkView : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkView, Component>();
        fields("views", &PirkView::_viewTemplates);
        fields("viewsRoot", &PirkView::_viewsRoot);
    }

    static PirkBadgeHandler& BadgeHandler();  // it outlives the host

    void Initialize(std::shared_ptr<IDataProvider> dataProvider);
    void Unload();

    template <class View>
    void Open() {
        Open(ClassOf<View>());
    }
    void Open(const ClassInfo& kind);  // throws if the kind has no template
    PirkViewBase* CurrentView() const { return _current.Get(); }

    ViewData& Data() { return _data; }
    PirkItemsModel& Items() const { return *_items; }
    void SaveData();
    bool InitButtonPosition(Vec2 position);
    void ClearAllUserData();  // deletes all preferences of the application

    // These keep the views of pages whose tab is gone, while the tester wants them preserved.
    void CacheView(const IPirkItem* item, Node* view);
    Node* TryGetAndRemoveCachedView(const IPirkItem* item);  // may return null
    void RemoveCachedView(const IPirkItem* item);

    void OnResized() override { FitSafeArea(); }

private:
    void FitSafeArea();
    void LoadData();
    bool TakeBackKey();
    PirkViewBase* FindPirkViewByType(const ClassInfo& kind) const;
    PirkViewBase* CreateView(const ClassInfo& kind, const Template& source);
    void OnItemAdded(IPirkItemCommon* item);
    void OnItemRemoved(IPirkItemCommon* item);

    std::vector<std::shared_ptr<Template>> _viewTemplates;
    Ref<Rectangle> _viewsRoot;

    std::shared_ptr<IDataProvider> _dataProvider;
    ViewData _data;
    std::shared_ptr<PirkItemsModel> _items;
    std::vector<Ref<PirkViewBase>> _views;
    Ref<PirkViewBase> _current;
    Ref<Node> _cacheRoot;
    std::map<const IPirkItem*, Ref<Node>> _cachedViews;
};

}  // namespace vellicor::devtools
