#pragma once

#include <memory>
#include <string>
#include <vector>

#include "devtools/screenshots/IterationInfo.h"
#include "devtools/screenshots/MenuIteratorProviders.h"
#include "engine/Component.h"

namespace vellicor::devtools {

// Plays a screen caster's actions, photographs the screen after each, and packs the pictures. It exists only during a
// run. An action that throws stops the run where it is, so that the screen shows what went wrong.
//
//     MenuIterator::StartFullCycleIteration<MainScreenCaster>();
class MenuIterator : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<MenuIterator, Component>(); }

    static MenuIterator* Instance();
    static bool IsScreenCasting();  // true during the pass of a language

    // The first plays the caster in every language, the second in the current one.
    template <class Caster>
    static void StartFullCycleIteration() {
        auto info = std::make_shared<Caster>()->CreateIterationInfo();
        PrepareIteration().StartFullCycleIteration(std::move(info));
    }
    template <class Caster>
    static void StartSingleIteration() {
        auto info = std::make_shared<Caster>()->CreateIterationInfo();
        PrepareIteration().StartSingleIteration(std::move(info));
    }

    static MenuIterator& PrepareIteration();  // returns the instance, which it creates if need be
    void StartFullCycleIteration(std::shared_ptr<IterationInfo> iterationInfo);
    void StartSingleIteration(std::shared_ptr<IterationInfo> iterationInfo);
    static void DestroyInstance();

    static void SetAppLanguage(const std::string& locale);  // an empty one keeps the current language
    IMenuIteratorProvider& Provider() { return _provider; }

private:
    Routine RunCycle(std::shared_ptr<IterationInfo> info, std::vector<std::string> locales);
    Routine ProceedInstruction(std::shared_ptr<IterationInfo> info);

    MenuIteratorAndroid _provider;
    bool _isScreenCasting = false;
};

}  // namespace vellicor::devtools
