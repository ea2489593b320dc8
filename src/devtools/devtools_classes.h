/*
 * Declares the call that registers the developer tools' classes and steps.
 */
#pragma once

void AddDevtoolsClasses();
