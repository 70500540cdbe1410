#pragma once

#include "economy/ui/header/StoreCurrencyItem.h"

namespace vellicor::economy {

class FocusModeGameAnimation;
class SmartCenteringGroup;
class StoreCurrencyCollectAnimation;
enum class ShopScrollTarget;

// A screen's wish to see counters of the header at some sorting order. It ends with Back, when another claim is
// assigned to it, or with its owner, and it never takes away what other screens have asked for.
class [[nodiscard]] HeaderClaim {
public:
    HeaderClaim() = default;
    HeaderClaim(HeaderClaim&& other) noexcept : _pushes(std::exchange(other._pushes, {})) {}
    HeaderClaim& operator=(HeaderClaim&& other) noexcept;
    ~HeaderClaim() { Back(); }

    void Back();  // does nothing the second time

private:
    friend class StoreCurrencyHeader;
    void Push(StoreCurrencyItem& item, int order) { _pushes.emplace_back(&item, item.PushSortOrder(order)); }

    std::vector<std::pair<Ref<StoreCurrencyItem>, StoreCurrencyItem::Token>> _pushes;
};

// The strip of wallet counters. A scene has one, which every screen borrows:
//
//     _claim = header->PushSortOrderAll(order);   // when the screen is shown
//     _claim.Back();                              // when it is hidden
//
// The latest claim decides a counter's sorting order, and a counter without claims is hidden.
class StoreCurrencyHeader : public Component {
public:
    static void Describe(auto& fields) {
        using Self = StoreCurrencyHeader;
        fields.template Class<Self, Component>();
        fields("skipitItem", &Self::_skipitItem);
        fields("coinsItem", &Self::_coinsItem);
        fields("collectAnimation", &Self::_collectAnimation);
        fields("centeringGroup", &Self::_centeringGroup);
        fields("canvasGroup", &Self::_canvasGroup);
        fields("focusModeAnimation", &Self::_focusModeAnimation);
        fields("placeBeside", &Self::_placeBeside);
    }

    void Initialize(bool hasSkipits, int skipitCount, int coinsCount);

    // Between these two, a tap on a counter opens the shop.
    void Subscribe();
    void Unsubscribe();

    void Show();
    void Hide() { GetNode()->SetActive(false); }
    void SetActiveCoins(bool isActive) { _coinsItem->SetActive(isActive); }
    void SetActiveSkippit(bool isActive) { _skipitItem->SetActive(isActive); }

    // The calls about skipits do nothing in an economy without them.
    void UpdateCoinsValue(int count) { _coinsItem->UpdateValue(count); }
    void UpdateSkipitValue(int count);
    void AnimateCoinsValue(int from, int to, int frames, float duration, Action onComplete = {});
    void AnimateSkipitValue(int from, int to, int frames, float duration, Action onComplete = {});

    HeaderClaim PushSortOrderAll(int order) { return PushSortOrders(order, order); }
    HeaderClaim PushSortOrderCoins(int order) { return PushSortOrders(order, {}); }
    HeaderClaim PushSortOrderSkipit(int order) { return PushSortOrders({}, order); }
    HeaderClaim PushSortOrders(std::optional<int> coinsOrder, std::optional<int> skipitOrder);

    // The counters leave the middle to keep this far from the screen's edges.
    void SetConstraintLeft(float distance);
    void SetConstraintRight(float distance);
    void SetBeside(
        Ref<Rectangle> beside);  // it stands at PlaceBeside and is centred with the counters while it is active
    void ClearConstrains();

    void PlayFocusModeAnimation(Action onComplete);
    void PlayWinScreenAnimation(int walletsCount, int valueFrom, int valueTo);

    engine::CanvasGroup& CanvasGroup() const { return *_canvasGroup; }
    Ref<Node> PlaceBeside() const { return _placeBeside; }  // the middle of the next pill in the counters' row
    Rectangle& Counters() const { return *_coinsItem->GetNode()->Parent()->GetRectangle(); }
    StoreCurrencyItem& SkipitItem() const { return *_skipitItem; }
    StoreCurrencyItem& CoinsItem() const { return *_coinsItem; }

private:
    void OnCounterClicked(const char* action, ShopScrollTarget scrollTarget);

    Ref<StoreCurrencyItem> _skipitItem, _coinsItem;
    Ref<StoreCurrencyCollectAnimation> _collectAnimation;
    Ref<SmartCenteringGroup> _centeringGroup;
    Ref<engine::CanvasGroup> _canvasGroup;
    Ref<FocusModeGameAnimation> _focusModeAnimation;  // may be missing
    Ref<Node> _placeBeside;                           // may be missing
    bool _hasSkipits = false;
};

}  // namespace vellicor::economy
