/*
 * Checks which buttons an article shows, depending on the program's family and on what is
 * installed. The article is built from words in the test data, and the three delegates stand in
 * for the system by answering from fixed ids, prefixes and schemes.
 */
using Ostrel.Service.NewsFeed;
using Xunit;

namespace Ostrel.Tests;

public sealed class NewsFeedActionsTests
{
    /// <summary>"have:" opens in a program that is installed, "lack:" in one that isn't.</summary>
    [Theory]
    [InlineData(AppInfo.AppFamily.NoctovaPro, "web:1 web:2 web:3", "have:4", "other", "web:1 web:2 web:3")]
    [InlineData(AppInfo.AppFamily.Noctova2, "web:1 web:2", "", "unknown own installed other", "store web:1")]
    [InlineData(AppInfo.AppFamily.Noctova2, "", "lack:1 lack:2 have:3", "", "store have:3")]
    [InlineData(AppInfo.AppFamily.Noctova2, "", "none self://4 have:5 have:6", "own", "self://4 have:5")]
    public void Siblings_lead_on_to_each_other_and_show_two_buttons(AppInfo.AppFamily family, string buttons, string siblings, string promoted, string shown)
    {
        // A promoted program is shown only if it is known, of another family and not installed: of
        // four ids, "other" alone leads to the store.
        var actions = new NewsFeedActions(family, id => id switch
        {
            "own" => (family, false),
            "installed" => (AppInfo.AppFamily.Kelvane2, true),
            "other" => (AppInfo.AppFamily.Kelvane2, false),
            _ => null,
        }, url => url.StartsWith("self:"), scheme => scheme == "have");
        var article = new NewsFeedItem
        {
            Buttons = [.. Split(buttons).Select(url => new NewsFeedButton("", "", "", url, ""))],
            ButtonsNx = [.. Split(siblings).Select(url => new NewsFeedButton("", "", "", url, "store"))],
            PromoApps = [.. Split(promoted).Select(id => new NewsFeedPromoApp(id, "store"))],
        };
        // Order matters. Two links that can't be opened give a single "store", and "have:6" falls
        // away as the third button.
        Assert.Equal(shown, string.Join(' ', actions.Of(article)!.Select(action => action.Url)));
    }

    private static string[] Split(string words) => words.Split(' ', StringSplitOptions.RemoveEmptyEntries);
}
