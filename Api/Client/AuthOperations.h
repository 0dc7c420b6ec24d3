// Signing in, and linking further ways of signing in.
#include "Api/Client/OperationList.h"
// Each entry gives the result, the operation's name, the request line, the parameters in
// parentheses and then the same parameters as bare arguments. The including file decides what OPEN
// and SIGNED make of it, so this list has to stay fit for the inside of a class. OPEN is for calls
// without a token, by which a player gets in; SIGNED is for adding a way of signing in to a player
// already known. The bare arguments are also turned into text, so their spelling matters.
// Parameters with defaults come last, as C++ demands.
OPEN(AccessRefreshToken, AcceptAuthCode, "POST /game/auth/accept_code?code&client_type",
     (NeededText code, Optional<ClientType> clientType = {}), code, clientType)
SIGNED(Any, AddEmailAuth, "POST /game/auth/add_email_auth",
       (Needed<AddEmailPasswordAuthRequest> addEmailPasswordAuthRequest), addEmailPasswordAuthRequest)
SIGNED(Any, AddGpgAuth, "POST /game/auth/add_gpg_auth?code", (NeededText code), code)
SIGNED(Any, AddSignInWithAppleAuth, "POST /game/auth/add_sign_in_with_apple_auth",
       (Needed<AppleAuthRequest> appleAuthRequest), appleAuthRequest)
OPEN(AccessRefreshToken, AuthOverDeviceId, "POST /game/auth/auth_over_device_id?client_type",
     (Needed<DeviceIdAuthRequest> deviceIdAuthRequest, Optional<ClientType> clientType = {}), deviceIdAuthRequest,
     clientType)
OPEN(AccessRefreshToken, AuthOverGpgAuthCode, "POST /game/auth/auth_over_gpg_code?code&client_type",
     (NeededText code, Optional<ClientType> clientType = {}), code, clientType)
OPEN(AccessRefreshToken, AuthOverSignInWithApple, "POST /game/auth/auth_over_sign_in_with_apple?client_type",
     (Needed<AppleAuthRequest> appleAuthRequest, Optional<ClientType> clientType = {}), appleAuthRequest, clientType)
OPEN(GenerateAuthCodeResponse, GenerateAuthCodeByUser, "POST /game/auth/generate_code",
     (Needed<LoginCommand> loginCommand), loginCommand)
OPEN(AccessRefreshToken, RefreshToken, "POST /game/auth/refresh_token?client_type",
     (Needed<TokenRefreshCommand> tokenRefreshCommand, Optional<ClientType> clientType = {}), tokenRefreshCommand,
     clientType)
OPEN(AccessRefreshToken, UserSignIn, "POST /game/auth/sign_in?client_type",
     (Needed<SignInByEmailCommand> signInByEmailCommand, Optional<ClientType> clientType = {}), signInByEmailCommand,
     clientType)
