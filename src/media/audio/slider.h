#pragma once

namespace VoMedia {

// A value that moves evenly from one number to another, by scaled time.
class AudioSlider {
public:
    void Initial(float from, float to, float slideTime);  // a slideTime of 0 or less ends the slide
    float Update();                                       // call it once a frame; it returns the value

    bool mbValid = false;  // true while it slides

private:
    float m_fSlideTime = 0;
    float m_fCurTime = 0;
    float m_fFrom = 0;
    float mfTo = 0;
};

}  // namespace VoMedia
