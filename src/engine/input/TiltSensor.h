#pragma once

struct _SDL_Sensor;

namespace engine {

/// Reports the device's tilt to `Input`. The accelerometer is only on while there is a `TiltListener`, which no screen of the app has.
/// Devices without an accelerometer report nothing.
class TiltSensor {
public:
    TiltSensor() = default;
    ~TiltSensor() { Close(); }
    TiltSensor(const TiltSensor&) = delete;
    TiltSensor& operator=(const TiltSensor&) = delete;

    void Report();  // called once per frame

private:
    void Open();
    void Close();

    _SDL_Sensor* m_sensor = nullptr;
    bool m_isOn = false;
};

}
