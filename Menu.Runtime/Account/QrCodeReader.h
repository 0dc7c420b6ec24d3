// Reads QR codes: that of one picture, or the first one that the camera sees.
#pragma once
#include "Api/Records/Record.h"
#include "Engine/Draw/Bitmap.h"
#include "Engine/Ui/Ui.h"

namespace Quarnel::Menu {
// The text of the code in the picture, if there is one. It is read here, or by the backend where the setting
// "force_use_api_qr_recognize" wants that.
eng::Task<Api::Text> RecognizeQrCodeAsync(std::shared_ptr<const eng::Bitmap> picture);

class QrCodeReader : public eng::Component {  // shows what the camera sees, and looks for a code, while it is active
  DESCRIBED(QrCodeReader)
 public:
  eng::Event<std::string> OnRecognize;

 protected:
  void becameActive() override;
  void update() override;
  void becameInactive() override;

 private:
  eng::Task<> StartRecognizeAsync();
  eng::Latest _scan;
  eng::Part<eng::Image> _rawImage{this, "camera"};
};
}  // namespace Quarnel::Menu
