#pragma once

namespace vellicor::ui::cards {

// Tells the assets about the cards, their contents and the collect screen.
void InstallCardClasses();

}  // namespace vellicor::ui::cards
