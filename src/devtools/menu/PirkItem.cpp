/*
 * Derives the names of a page from its runtime class, and creates its view so that a failure
 * leaves the parent's children as they were.
 */
#include "devtools/menu/PirkItem.h"

#include "engine/Log.h"

namespace vellicor::devtools {

std::string PirkItemExtensions::TypeName(const IPirkItem& page) {
    const std::string name = Demangled(typeid(page).name());
    // Without a colon, rfind returns npos, and npos + 1 wraps to 0, which keeps the whole name.
    return name.substr(name.rfind(':') + 1);
}

std::string PirkItemExtensions::FullName(const IPirkItem* page) {
    return page ? TypeName(*page) + '~' + page->GetItemName() : std::string();
}

Ref<Node> PirkItemExtensions::CreateView(IPirkItem& page, Node* parent) {
    // Children from this index on come from the failed attempt and are destroyed before the
    // exception goes on.
    const int before = parent->ChildCount();
    try {
        return page.CreateView(parent);
    } catch (...) {
        while (parent->ChildCount() > before) parent->Child(before)->DestroyNow();
        throw;
    }
}

}  // namespace vellicor::devtools
