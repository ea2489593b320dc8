#pragma once

// Makes known by name what the start and a session need of subsystems that don't add their classes themselves yet.
void AddSessionClasses();
