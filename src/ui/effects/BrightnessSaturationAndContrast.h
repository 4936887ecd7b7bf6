#pragma once

// TODO: grades the picture of its camera.
class BrightnessSaturationAndContrast : public Component {};
