/*
 * Gives access to the module's three shared serialization facades, each for its own group of
 * records.
 */
#pragma once

#include "storage/serializer/SerializationFacade.h"

namespace vellicor::goals {

const storage::SerializationFacade& TodaysGoalsBackendSerializer();
const storage::SerializationFacade& TodaysGoalsBalanceSerializer();
const storage::SerializationFacade& TodaysGoalsModuleDataSerializer();

}  // namespace vellicor::goals
