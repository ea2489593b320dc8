/*
 * Declares the one call that registers the audio components.
 */
#pragma once

void AddAudioClasses();
