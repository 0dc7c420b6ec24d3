#include "Api/Records/SignIn.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
FIELDS(AccessRefreshToken) {
  FIELD(AccessToken, Required, Secret);
  FIELD(RefreshToken, Secret);
  FIELD(TokenType, Required);
  FIELD(ExpiresIn);
}
FIELDS(AddEmailPasswordAuthRequest) {
  FIELD(Nickname);
  FIELD(Password, Required, Secret);
  FIELD(Email, Required);
}
FIELDS(AppleAuthRequest) {
  FIELD(AuthorizationCode, Secret);
  FIELD(FullName);
  FIELD(Email);
  FIELD(IdentityToken, Secret);
}
FIELDS(DeviceIdAuthRequest) {
  FIELD(DeviceId, Secret);
  FIELD(UserName);
}
FIELDS(GenerateAuthCodeResponse) {
  FIELD(Code, Required, Secret);
  FIELD(ExpiredAt, Required);
}
FIELDS(LoginCommand) {
  FIELD(Nickname, Required);
  FIELD(Password, Required, Secret);
}
FIELDS(SignInByEmailCommand) {
  FIELD(Email, Required);
  FIELD(Password, Required, Secret);
}
FIELDS(TokenRefreshCommand) { FIELD(RefreshToken, Required, Secret); }
FIELDS(UserChangePasswordCommand) {
  FIELD(OldPassword, Required, Secret);
  FIELD(NewPassword, Required, Secret);
}
FIELDS(JsonErrorDto) {
  FIELD(Message, Required);
  FIELD(Path);
}
FIELDS(OperationResult) {
  FIELD(Success, Required);
  FIELD(Message);
}
FIELDS(QRCodeRecognizeResponse) {
  FIELD(Success, Required);
  FIELD(Content, Secret);
}
}  // namespace Quarnel::Api
