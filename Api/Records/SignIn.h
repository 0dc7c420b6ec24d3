// Signing in, accounts, and how the backend answers what went wrong.
#pragma once
#include "Api/Records/Record.h"

namespace Quarnel::Api {
struct AccessRefreshToken {
  RECORD(AccessRefreshToken);
  FIELD(Text, AccessToken, Required, Secret);
  FIELD(Text, RefreshToken, Secret);
  FIELD(Text, TokenType, Required);
  FIELD(std::int32_t, ExpiresIn);
};

struct AddEmailPasswordAuthRequest {
  RECORD(AddEmailPasswordAuthRequest);
  FIELD(Text, Nickname);
  FIELD(Text, Password, Required, Secret);
  FIELD(Text, Email, Required);
};

struct AppleAuthRequest {
  RECORD(AppleAuthRequest);
  FIELD(Text, AuthorizationCode, Secret);
  FIELD(Text, FullName);
  FIELD(Text, Email);
  FIELD(Text, IdentityToken, Secret);
};

struct DeviceIdAuthRequest {
  RECORD(DeviceIdAuthRequest);
  FIELD(Text, DeviceId, Secret);
  FIELD(Text, UserName);
};

struct GenerateAuthCodeResponse {
  RECORD(GenerateAuthCodeResponse);
  FIELD(Text, Code, Required, Secret);
  FIELD(DateTime, ExpiredAt, Required);
};

struct LoginCommand {
  RECORD(LoginCommand);
  FIELD(Text, Nickname, Required);
  FIELD(Text, Password, Required, Secret);
};

struct SignInByEmailCommand {
  RECORD(SignInByEmailCommand);
  FIELD(Text, Email, Required);
  FIELD(Text, Password, Required, Secret);
};

struct TokenRefreshCommand {
  RECORD(TokenRefreshCommand);
  FIELD(Text, RefreshToken, Required, Secret);
};

struct UserChangePasswordCommand {
  RECORD(UserChangePasswordCommand);
  FIELD(Text, OldPassword, Required, Secret);
  FIELD(Text, NewPassword, Required, Secret);
};

struct JsonErrorDto {
  RECORD(JsonErrorDto);
  FIELD(Text, Message, Required);
  FIELD(Text, Path);
};

struct OperationResult {
  RECORD(OperationResult);
  FIELD(bool, Success, Required);
  FIELD(Text, Message);
};

struct QRCodeRecognizeResponse {
  RECORD(QRCodeRecognizeResponse);
  FIELD(bool, Success, Required);
  FIELD(Text, Content, Secret);  // a code to sign in with
};
}  // namespace Quarnel::Api
