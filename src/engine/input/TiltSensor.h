#pragma once

struct _SDL_Sensor;

namespace engine {

/// The device's accelerometer, switched on only while somebody listens to it. Devices without one stay level.
class TiltSensor {
public:
    TiltSensor() = default;
    ~TiltSensor() { Close(); }
    TiltSensor(const TiltSensor&) = delete;
    TiltSensor& operator=(const TiltSensor&) = delete;

    void Report();  // once a frame

private:
    void Open();
    void Close();

    _SDL_Sensor* m_sensor = nullptr;
    bool m_isOn = false;
};

}
