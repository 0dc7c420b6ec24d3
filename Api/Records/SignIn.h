// Signing in, accounts, and how the backend answers what went wrong.
#pragma once
#include "Api/Records/Record.h"

namespace Quarnel::Api {
struct AccessRefreshToken {
  RECORD;
  Text AccessToken;
  Text RefreshToken;
  Text TokenType;
  std::int32_t ExpiresIn = 0;
};

struct AddEmailPasswordAuthRequest {
  RECORD;
  Text Nickname;
  Text Password;
  Text Email;
};

struct AppleAuthRequest {
  RECORD;
  Text AuthorizationCode;
  Text FullName;
  Text Email;
  Text IdentityToken;
};

struct DeviceIdAuthRequest {
  RECORD;
  Text DeviceId;
  Text UserName;
};

struct GenerateAuthCodeResponse {
  RECORD;
  Text Code;
  DateTime ExpiredAt;
};

struct LoginCommand {
  RECORD;
  Text Nickname;
  Text Password;
};

struct SignInByEmailCommand {
  RECORD;
  Text Email;
  Text Password;
};

struct TokenRefreshCommand {
  RECORD;
  Text RefreshToken;
};

struct UserChangePasswordCommand {
  RECORD;
  Text OldPassword;
  Text NewPassword;
};

struct JsonErrorDto {
  RECORD;
  Text Message;
  Text Path;
};

struct OperationResult {
  RECORD;
  bool Success = false;
  Text Message;
};

struct QRCodeRecognizeResponse {
  RECORD;
  bool Success = false;
  Text Content;  // a code to sign in with
};
}  // namespace Quarnel::Api
