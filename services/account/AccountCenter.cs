using System.Collections.Specialized;
using System.Globalization;
using System.Text.Json.Nodes;
using Ostrel.Network;
using static Ostrel.AstroConstants;

namespace Ostrel.Service.Account;

/// <summary>Signs the user in through pages of the account server, and keeps who it is.</summary>
/// <remarks>
/// Belongs to the main thread. The browser comes back to an address of the program's own scheme. Anybody can make such an address, so it counts only with
/// the state that the last question went out with, and only once.
/// </remarks>
public sealed class AccountCenter
{
    private const string UUIDKey = "Account.UUID";
    private const string UserKey = "Account.User";
    private const string TokenKey = "Account.Token";
    private const string Redirect = "Redirect.html?";

    private readonly string _applicationIdentifier;
    private readonly string _serverUrl;
    private readonly string _answerStart;
    private string? _redirectErrorUrl;
    private string? _currentState;
    private bool _loginOut;

    /// <param name="appIdentifier">By which the server knows the program.</param>
    /// <param name="serverURL">Without a slash at its end.</param>
    /// <param name="scheme">Of the addresses that lead back into the program.</param>
    public AccountCenter(string appIdentifier, string serverURL, string scheme)
    {
        (_applicationIdentifier, _serverUrl, _answerStart) = (appIdentifier, serverURL, scheme + "://authorize#");
        Dispatcher.Instance?.Ensure();
        CurrentUser = LoadLocalUser();
        // The store may ask the user to unlock it.
        Http.Run(_ => Task.FromResult(LoadLocalToken()), null, token =>
        {
            if (token == null || CurrentToken != null)
                return;
            CurrentToken = token;
            RequestUser();
        });
    }

    public User? CurrentUser { get; private set; }
    public Token? CurrentToken { get; private set; }

    public string LogoutUri => _serverUrl + "/logout";

    /// <summary>The page to open next, for a page of our own that leads on to it.</summary>
    public string AuthorizeURL
    {
        get
        {
            if (_redirectErrorUrl is { } page)
            {
                if (page == LogoutUri)
                    ResetUserAndToken();
                _redirectErrorUrl = null;
                return Redirect + page;
            }
            // The token stays out of addresses, which end up in histories and logs.
            if (CurrentToken != null)
                return Redirect + Uri.EscapeDataString(_serverUrl + "/me");
            _currentState = Guid.NewGuid().ToString();
            return Redirect + Uri.EscapeDataString($"{_serverUrl}/dialog/authorize?response_type=token&client_id={_applicationIdentifier}&state={_currentState}"
                + $"&device_id={DeviceId()}&device_os={Device.PlatformName}&device_model={Uri.EscapeDataString(Device.Model)}");
        }
    }

    /// <summary>Whether a page may be opened. Those that answer a question are read here instead.</summary>
    public bool IsURLAccepted(string url)
    {
        if (url.Length == 0 || url.StartsWith("mailto", StringComparison.Ordinal))
            return false;
        if (_loginOut)
        {
            _loginOut = false;
            return false;
        }
        if (url.StartsWith(LogoutUri, StringComparison.Ordinal))
        {
            ResetUserAndToken();
            return _loginOut = true;
        }
        return !url.StartsWith(_answerStart, StringComparison.Ordinal) || !Read(UriHelper.ParseQueryString("?" + url[_answerStart.Length..]));
    }

    /// <summary>Asks the server who the token belongs to.</summary>
    public void RequestUser()
    {
        if (CurrentToken is not { } token)
        {
            Keep((User?)null);
            return;
        }
        var headers = new Dictionary<string, string>
        {
            ["Content-Type"] = "application/x-www-form-urlencoded",
            ["Authorization"] = "Bearer " + token.CurrentToken
        };
        BaseConnectionPool.SendRequest(_serverUrl + "/api/user", headers, (byte[]?)null,
            (status, error) =>
            {
                // Signed out, unless somebody else has signed in since.
                if (status == BaseConnectionPool.RequestStatus.Failed && error!["error"].StartsWith("401", StringComparison.Ordinal) && token == CurrentToken)
                    ResetUserAndToken();
            },
            (message, _) =>
            {
                if (token != CurrentToken)
                    return;
                if (JsonHelper.ParseToJsonTree(message) is JsonObject user)
                    Keep(new User(JsonHelper.ParseString(user["name"]), JsonHelper.ParseString(user["username"])));
                else
                    Log.Error("Account.RequestUser.error: can't parse json");
            });
    }

    public void ResetUserAndToken()
    {
        Keep((User?)null);
        Keep((Token?)null);
    }

    private static string DeviceId()
    {
        if (PreferencesEx.GetString(UUIDKey) is { Length: > 0 } known)
            return known;
        var made = Guid.NewGuid().ToString();
        PreferencesEx.SetString(UUIDKey, made);
        return made;
    }

    private static User? LoadLocalUser()
    {
        if (PreferencesEx.GetString(UserKey) is not { Length: > 0 } text)
            return null;
        if (JsonHelper.ParseToJsonTree(text) is JsonObject user)
            return new(JsonHelper.ParseString(user["name"]), JsonHelper.ParseString(user["username"]));
        Log.Error("Account.LoadLocalUser: can't load local user");
        PreferencesEx.DeleteKey(UserKey);
        return null;
    }

    private static Token? LoadLocalToken()
    {
        if (SecretStore.Read(TokenKey) is not { } text)
            return null;
        if (JsonHelper.ParseToJsonTree(text) is JsonObject token && JsonHelper.ParseString(token["token"]) is { Length: > 0 } current)
            return new(current, JsonHelper.ParseString(token["refresh_token"]), JsonHelper.ParseDouble(token["expire_jd"]) ?? 0);
        Log.Error("Account.LoadLocalToken: can't load local token");
        SecretStore.Delete(TokenKey);
        return null;
    }

    /// <summary>True for an answer, whatever it says.</summary>
    private bool Read(NameValueCollection answer)
    {
        var isAwaited = _currentState != null && answer["state"] == _currentState;
        if (answer["error"] is { Length: > 0 })
        {
            var page = answer["error_uri"] ?? "";
            _redirectErrorUrl = isAwaited && page.StartsWith(_serverUrl + "/", StringComparison.Ordinal) ? page : LogoutUri;
        }
        else if (answer["access_token"] is not { } current)
            return false;
        else if (isAwaited && current.Length > 0)
        {
            var refresh = answer["refresh_token"];
            var canRenew = double.TryParse(answer["expires_in"], CultureInfo.InvariantCulture, out var seconds)
                && !string.IsNullOrEmpty(refresh);
            Keep(canRenew ? new Token(current, refresh, Token.NowJD + (seconds / SecondsPerDay)) : new Token(current, null, Token.NowJD));
            RequestUser();
        }
        if (isAwaited)
            _currentState = null;
        return true;
    }

    private void Keep(User? user)
    {
        CurrentUser = user;
        if (user == null)
            PreferencesEx.DeleteKey(UserKey);
        else
            PreferencesEx.SetString(UserKey, Json.Serialize(new JsonObject { ["name"] = user.Name, ["username"] = user.Username }));
    }

    private void Keep(Token? token)
    {
        CurrentToken = token;
        var text = token == null
            ? null
            : Json.Serialize(new JsonObject { ["token"] = token.CurrentToken, ["refresh_token"] = token.RefreshToken, ["expire_jd"] = token.ExpireJD });
        Http.Run(_ =>
        {
            if (text == null)
                SecretStore.Delete(TokenKey);
            else
                SecretStore.Write(TokenKey, text);
            return Task.FromResult(true);
        }, false, _ => { });
    }
}
