#pragma once

#include "engine/component.h"
#include "engine/reflect.h"
#include "engine/world/gesture.h"

// A guest who hops and says hello when somebody taps him.
class Greeter : public Component {
public:
    void OnCreate() override;

    FIELDS(m_speech)

private:
    Routine Greet();

    Ref<SceneObject> m_speech;  // what he says, shown while he says it
    TapGesture m_tap;
    RoutineHandle m_greeting;
};
