/*
 * Declares the call that registers the story book's classes.
 */
#pragma once

namespace vellicor::bookstory {

void InstallBookStoryClasses();

}  // namespace vellicor::bookstory
