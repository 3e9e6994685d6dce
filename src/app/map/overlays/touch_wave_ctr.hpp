#pragma once
#include "framework/utils/stillness.hpp"
#include "host/drawing/raw_image.hpp"

namespace citywalk {

// One ring of a ripple. Its material tells the moment (_UpdateTime, 0 to 1), how far the ring goes as a share
// of the width (_Range), how its way bends (_Speed: below 1 it starts fast) and how late it fades (_Alpha).
class WaveRing : public RawImage {
 public:
  void Paint(Brush& brush) override;
};

// Two rings that spread, one after the other, for as long as they are seen.
class TouchWaveCtr : public Component {
 public:
  void OnCreate() override;
  void OnUpdate() override;

 private:
  std::vector<Ref<WaveRing>> mWaves;
  std::shared_ptr<Material> mMaterialsTemplate;
  float mWaveInterval = 0.4f;  // seconds from ring to ring
  float mWaveRange = 0.5f, mAddAlpha = 3, mSingleWaveSpeed = 0.8f;
  float mSpreadTime = 0.6f;  // ways in a second
  FIELDS(TouchWaveCtr, Component, mWaves, mMaterialsTemplate, mWaveInterval, mWaveRange, mAddAlpha,
         mSingleWaveSpeed, mSpreadTime)
  float time_ = 0;
  Stillness still_;
};

}  // namespace citywalk
