/*
 * Tests signing in through a link that comes back to the program, against a local TestServer.
 * Reading AuthorizeURL gives out a state, and only a link that carries this state may set the
 * token or lead to an error page. The user is then fetched in the background, so tests wait with
 * Stage.Until.
 */
using System.Text;
using Ostrel.Server;
using Ostrel.Service.Account;
using Xunit;

namespace Ostrel.Tests;

public sealed class AccountTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly TestServer _server = new();
    private readonly AccountCenter _center;

    public AccountTests()
    {
        Dispatcher.Instance!.Ensure();
        // The username is a number, not a string, and is therefore read as null while the name is
        // kept.
        _server.Files["/api/user"] = new(Encoding.UTF8.GetBytes("""{"name": "Ann", "username": 5}"""), "application/json");
        _center = new("me", _server.Address, "tavoro");
    }

    public void Dispose()
    {
        _stage.Dispose();
        _server.Dispose();
    }

    [Fact]
    public void Only_the_awaited_answer_signs_in_and_only_once()
    {
        // Somebody else's link, while nothing is awaited and while something is.
        Assert.False(_center.IsURLAccepted("tavoro://authorize#access_token=evil"));
        Assert.False(_center.IsURLAccepted("tavoro://authorize#access_token=evil&state="));
        var state = State();
        Assert.False(_center.IsURLAccepted("tavoro://authorize#access_token=evil&state=other"));
        Assert.Null(_center.CurrentToken);

        // IsURLAccepted returns false even for the awaited answer, so success shows only in
        // CurrentToken.
        Assert.False(_center.IsURLAccepted($"tavoro://authorize#access_token=secret&state={state}&expires_in=86400&refresh_token=r"));
        // 86400 seconds are one day, or 1 in Julian dates; the tolerance allows for the time the
        // test takes.
        Assert.Equal(Token.NowJD + 1, _center.CurrentToken!.ExpireJD, 1e-6);
        _stage.Until(() => _center.CurrentUser != null);
        Assert.Equal((new User("Ann", null), "Bearer secret"), (_center.CurrentUser, _server.Requests[^1].Headers["Authorization"]));
        // The state was used up by the first answer, so the same one can't replace the token.
        Assert.False(_center.IsURLAccepted($"tavoro://authorize#access_token=evil&state={state}"));
        Assert.Equal("secret", _center.CurrentToken.CurrentToken);

        // It stands in no address and in no file.
        Assert.DoesNotContain("secret", _center.AuthorizeURL);
        // Saving first makes sure that the files searched next hold the current preferences.
        Preferences.Save();
        Assert.All(Directory.GetFiles(Paths.PersistentDataPath), file => Assert.DoesNotContain("secret", File.ReadAllText(file)));

        // The server doesn't know the token any more.
        (_server.Fault, _server.Code) = (Fault.Code, 401);
        // Code 401 must clear both the token and the user.
        _center.RequestUser();
        _stage.Until(() => _center.CurrentToken == null);
        Assert.Null(_center.CurrentUser);
    }

    [Theory]
    [InlineData("/why", "/why")]
    [InlineData("https://example.invalid/", "/logout")]
    public void An_error_leads_to_pages_of_the_account_server_only(string page, string opened)
    {
        var state = State();
        // The server's address is known only at run time, so a row gives just the path. A page on
        // another host is replaced by the server's own logout page.
        var address = page[0] == '/' ? _server.Address + page : page;
        Assert.False(_center.IsURLAccepted($"tavoro://authorize#error=denied&state={state}&error_uri={Uri.EscapeDataString(address)}"));
        Assert.Equal("Redirect.html?" + _server.Address + opened, _center.AuthorizeURL);
    }

    /// <summary>
    /// The state lies inside an escaped address, so the whole is unescaped before it is split.
    /// </summary>
    private string State() => Uri.UnescapeDataString(_center.AuthorizeURL).Split("&state=")[1].Split('&')[0];
}
