#pragma once

#include <map>

#include "devtools/menu/PirkUiTemplates.h"
#include "liveops/events/kit/TimedController.h"
#include "liveops/events/postcard/PostcardEvent.h"

// The sections of the postcard event's debug page.
namespace vellicor::devtools {

class PostcardPirkUiBlockBase : public Object {
public:
    explicit PostcardPirkUiBlockBase(Node* root) : _root(root) {}

    Node* Root() const { return _root.Get(); }

    virtual void Build() = 0;
    virtual void Show() = 0;  // only while the event type is switched on
    virtual void Hide() = 0;

private:
    Ref<Node> _root;
};

// Erases the type's records, and chooses the event that the other blocks are about.
class PostcardPirkUiBlockGeneral : public PostcardPirkUiBlockBase {
public:
    using PostcardPirkUiBlockBase::PostcardPirkUiBlockBase;

    std::shared_ptr<postcard::PostcardEvent> Selected;  // it stays selected when it retires
    Event<> SelectionChanged;
    void CallSelectionChanged() { SelectionChanged(); }

    void Build() override;
    void Show() override;
    void Hide() override;

private:
    void ListEvents();
    void OnEventChosen(int option);
    void OnEraseDragEnded(float value);

    Ref<PirkSlider> _erase;
    Ref<Dropdown> _events;
    std::vector<std::shared_ptr<postcard::PostcardEvent>> _choices;  // the first is null
    Ref<events::TimedController::EventsProcessor> _processor;
};

// A block that follows the selection. It is hidden while that is no event for it.
class PostcardPirkUiBlockConcreteBase : public PostcardPirkUiBlockBase {
public:
    PostcardPirkUiBlockConcreteBase(Node* root, PostcardPirkUiBlockGeneral& general)
        : PostcardPirkUiBlockBase(root), _general(&general) {}

    void Show() final;
    void Hide() final;

protected:
    using EventAction = std::function<void(postcard::PostcardEvent&)>;
    using Buttons = std::vector<std::pair<std::string, EventAction>>;

    virtual bool Suits(const postcard::PostcardEvent& event) const { return event.IsCanShowFullUi(); }
    virtual void Refresh(postcard::PostcardEvent& event) {}

    void OnSelected(const EventAction& action) const;  // does nothing unless the selection suits the block
    void BuildButtonsLayout(const Buttons& buttons);   // in rows of two

    Ref<PostcardPirkUiBlockGeneral> _general;
    std::map<std::string, Ref<PirkButton>> _buttonsDict;

private:
    void OnSelectionChanged();
};

class PostcardPirkUiBlockCommon : public PostcardPirkUiBlockConcreteBase {
public:
    using PostcardPirkUiBlockConcreteBase::PostcardPirkUiBlockConcreteBase;

    void Build() override;

private:
    bool Suits(const postcard::PostcardEvent&) const override { return true; }
    void Refresh(postcard::PostcardEvent& event) override;
    void ForceStart();

    Ref<PirkButton> _status, _dates, _segment;
    std::map<events::EventPackageType, Ref<PirkButton>> _packages;
};

class PostcardPirkUiBlockProgress : public PostcardPirkUiBlockConcreteBase {
public:
    using PostcardPirkUiBlockConcreteBase::PostcardPirkUiBlockConcreteBase;

    void Build() override;

private:
    void AddKeys(std::string text);
};

class PostcardPirkUiBlockPopups : public PostcardPirkUiBlockConcreteBase {
public:
    using PostcardPirkUiBlockConcreteBase::PostcardPirkUiBlockConcreteBase;

    void Build() override;

private:
    void Refresh(postcard::PostcardEvent& event) override;
};

}  // namespace vellicor::devtools
