/*
 * Finds the text of a QR code, in a given picture or in what the camera shows. While the component
 * is active a scan loop takes the camera's latest picture, has it recognized and raises
 * OnRecognize with the text. Separately, update() puts the same picture on the screen. Recognition
 * runs beside the main work on the device, or the picture goes to the backend as a JPEG.
 */
#include "Menu.Runtime/Account/QrCodeReader.h"
#include "Client/Game.h"
#include "Common/Settings/ExtendedPlayerPrefs.h"
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Draw/DeviceCamera.h"
#include "Engine/QrCode/QrCode.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"
#include "Engine/Tasks/Workers.h"

namespace Quarnel::Menu {
CLASS(QrCodeReader, eng::Component) {}

eng::Task<Api::Text> RecognizeQrCodeAsync(std::shared_ptr<const eng::Bitmap> picture) {
  const bool atBackend = eng::the<eng::ApplicationServices>().platform == eng::Platform::WebPage ||
                         Common::ExtendedPlayerPrefs::GetInt("force_use_api_qr_recognize", 0) == 1;
  if (!atBackend)
    co_return co_await eng::beside([picture] { return eng::readQrCode(*picture); });
  std::string file = co_await eng::beside([picture] { return eng::encodePicture(*picture, eng::PictureFormat::Jpeg); });
  const auto reply = co_await Client::Game::Get<Client::IGameClient>()->Common().RecognizeQrcodeAsync(
      Api::FileParameter{.Content = std::move(file)});
  co_return reply->Success ? reply->Content : Api::Text();
}

void QrCodeReader::becameActive() { _scan = StartRecognizeAsync(); }
void QrCodeReader::becameInactive() { _scan.cancel(); }
void QrCodeReader::update() {
  const auto seen = eng::the<eng::DeviceCamera>().picture;
  // A new sprite is made only when the camera has a new picture, not at each update.
  if (seen && (!_rawImage->sprite() || _rawImage->sprite()->texture != seen))
    _rawImage->sprite = std::make_shared<eng::Sprite>(eng::Sprite::whole(seen));
}
eng::Task<> QrCodeReader::StartRecognizeAsync() {
  // Ties the camera to the life of the coroutine: cancelling the scan destroys this object, which
  // stops the camera.
  struct Running {
    Running() { eng::the<eng::DeviceCamera>().start(); }
    ~Running() { eng::the<eng::DeviceCamera>().stop(); }
  } running;
  // A hit does not end the loop, so a code that stays in view can be reported again about each
  // second until the component becomes inactive.
  for (;; co_await eng::realDelay(1)) {
    try {
      const auto seen = eng::the<eng::DeviceCamera>().picture;
      if (const auto code = seen ? co_await RecognizeQrCodeAsync(seen) : Api::Text())
        OnRecognize(*code);
    } catch (const std::exception& problem) {  // the next picture may be better
      eng::logInfo("No code was read: {}", problem.what());
    }
  }
}
}  // namespace Quarnel::Menu
