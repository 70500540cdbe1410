/*
 * Passes click subscriptions on to the Clicked event of the button that GetButton returns. A plain
 * method goes to the event directly. A method with a value is first wrapped in a WithValue object,
 * which is added to the event and also kept in _withValues, where Unsubscribe can find it again.
 * The two places must change together.
 */
#pragma once

#include "engine/ui/Button.h"

namespace vellicor::ui {

// How screens listen to the standard button that a component wraps:
//
//     _close->Subscribe(this, &ShopWindow::OnClose);
//     _tab->Subscribe(this, &ShopWindow::OnTab, 2);       called with the value
//     _close->UnsubscribeAll();
class ButtonListeners {
public:
    virtual ~ButtonListeners() = default;

    virtual Button& GetButton() = 0;

    template <class Owner, class Class>
    void Subscribe(Owner* owner, void (Class::*method)()) {
        GetButton().Clicked.Add(owner, method);
    }
    // Value is deduced from the method's signature alone, because type_identity_t keeps the last
    // parameter out of deduction. So a plain 2 also fits a method that takes a long.
    template <class Owner, class Class, class Value>
    void Subscribe(Owner* owner, void (Class::*method)(Value), const std::type_identity_t<std::decay_t<Value>>& value) {
        auto listener = std::make_shared<WithValue<Class, Value>>(owner, method, value);
        _withValues.push_back(listener);
        GetButton().Clicked.Add(listener, &Listener::Run);
    }
    // Until UnsubscribeAll, or as long as the button lives.
    void Subscribe(Action action) { GetButton().Clicked.AddCall(&GetButton(), std::move(action)); }

    template <class Owner, class Class>
    void Unsubscribe(Owner* owner, void (Class::*method)()) {
        GetButton().Clicked.Remove(owner, method);
    }
    template <class Owner, class Class, class Value>
    void Unsubscribe(Owner* owner, void (Class::*method)(Value),
                     const std::type_identity_t<std::decay_t<Value>>& value) {
        // The cast fails for a wrapper of another class or value type, so the comparisons run
        // between like types. The value's type needs an operator==.
        auto isSame = [&](const std::shared_ptr<Listener>& listener) {
            auto* found = dynamic_cast<WithValue<Class, Value>*>(listener.get());
            return found && found->Target == owner && found->Method == method && found->Argument == value;
        };
        auto found = std::find_if(_withValues.begin(), _withValues.end(), isSame);
        // A pair that was subscribed twice has two wrappers, and one call takes off the first of
        // them.
        if (found == _withValues.end()) return;
        // This has to come before the erase, which invalidates `found`.
        GetButton().Clicked.Remove(*found, &Listener::Run);
        _withValues.erase(found);
    }
    void UnsubscribeAll() {
        // This empties the button's whole event, including listeners that were added to Clicked
        // without this class.
        GetButton().Clicked.Clear();
        _withValues.clear();
    }

private:
    struct Listener : Object {
        virtual void Run() = 0;
    };
    template <class Class, class Value>
    struct WithValue : Listener {
        Ref<Class> Target;
        void (Class::*Method)(Value);
        std::decay_t<Value> Argument;

        WithValue(Class* target, void (Class::*method)(Value), const std::decay_t<Value>& argument)
            : Target(target), Method(method), Argument(argument) {}
        void Run() override {
            if (Class* target = Target.Get()) (target->*Method)(Argument);
        }
    };

    std::vector<std::shared_ptr<Listener>> _withValues;
};

}  // namespace vellicor::ui
