// Precompiled for the tests, after CommonHeaders.h.
#define GTEST_HAS_PTHREAD 1
#include <gmock/gmock.h>
#include <gtest/gtest.h>
