#pragma once

namespace vellicor::adapters {

// Leads from a screen of a live module to the gallery, unless that is on top already.
void ReturnToGallery();

}  // namespace vellicor::adapters
