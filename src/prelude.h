#pragma once
#include "engine/base/any.h"
#include "engine/base/clock.h"
#include "engine/base/event.h"
#include "engine/base/hold.h"
#include "engine/base/log.h"
#include "engine/base/math.h"
#include "engine/base/random.h"
#include "engine/classes/class_info.h"
#include "engine/scene/component.h"

// The engine's everyday names, for the whole game. Rarer ones are written with their namespace.
namespace Clock = engine::Clock;
namespace Log = engine::Log;
namespace Random = engine::Random;

using engine::MakeShared;
using engine::Ref;
using engine::Shared;
using engine::Watched;

using engine::Action;
using engine::Any;
using engine::Event;
using engine::Hold;
using engine::Holds;
using engine::Params;
using engine::Question;

using engine::Classes;
using engine::ClassInfo;
using engine::EnumNames;
using engine::OrderedMap;

using engine::Clone;
using engine::Component;
using engine::SceneObject;

using engine::Ended;
using engine::EndOfFrame;
using engine::NextFrame;
using engine::Routine;
using engine::RoutineHandle;
using engine::Seconds;
using engine::UnscaledSeconds;
using engine::Until;
using engine::While;

using engine::Color;
using engine::Rect;
using engine::Vector2;
using engine::Vector3;
