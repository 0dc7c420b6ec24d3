#include "Api/Records/SignIn.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
RECORD_RULES(AccessRefreshToken)
RECORD_RULES(AddEmailPasswordAuthRequest)
RECORD_RULES(AppleAuthRequest)
RECORD_RULES(DeviceIdAuthRequest)
RECORD_RULES(GenerateAuthCodeResponse)
RECORD_RULES(LoginCommand)
RECORD_RULES(SignInByEmailCommand)
RECORD_RULES(TokenRefreshCommand)
RECORD_RULES(UserChangePasswordCommand)
RECORD_RULES(JsonErrorDto)
RECORD_RULES(OperationResult)
RECORD_RULES(QRCodeRecognizeResponse)
}  // namespace Quarnel::Api
