#pragma once

void AddClassicClasses();
