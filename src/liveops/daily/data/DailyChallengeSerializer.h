/*
 * Declares access to the one serializer that the module's stored records share.
 */
#pragma once

#include "storage/serializer/SerializationFacade.h"

namespace vellicor::daily {

const storage::SerializationFacade& DailyChallengeSerializer();

}  // namespace vellicor::daily
