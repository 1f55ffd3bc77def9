#include "engine/input/TiltSensor.h"

#include <SDL.h>

#include <utility>

#include "engine/input/Input.h"

namespace engine {

void TiltSensor::Report() {
    if (Input::WantsTilt() != m_isOn) m_isOn ? Close() : Open();
    float felt[3];  // acceleration against gravity, along the axes of the device in portrait orientation
    if (!m_sensor || SDL_SensorGetData(m_sensor, felt, 3)) return;
    // In landscape, the device's right side points up and its top to the left. If flipped, it is the other way round.
    const bool flipped = SDL_GetDisplayOrientation(0) == SDL_ORIENTATION_LANDSCAPE_FLIPPED;
    const float scale = (flipped ? -1 : 1) / SDL_STANDARD_GRAVITY;
    Input::InjectTilt(felt[1] * scale, -felt[0] * scale, -felt[2] / SDL_STANDARD_GRAVITY);
}

void TiltSensor::Open() {
    m_isOn = true;
    if (SDL_InitSubSystem(SDL_INIT_SENSOR)) return;
    for (int i = 0; !m_sensor && i < SDL_NumSensors(); ++i) {
        if (SDL_SensorGetDeviceType(i) == SDL_SENSOR_ACCEL) m_sensor = SDL_SensorOpen(i);
    }
}

void TiltSensor::Close() {
    if (!std::exchange(m_isOn, false)) return;
    if (m_sensor) SDL_SensorClose(std::exchange(m_sensor, nullptr));
    SDL_QuitSubSystem(SDL_INIT_SENSOR);
}

}
