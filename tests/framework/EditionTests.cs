/*
 * Tests how names, identifiers and server addresses are read from edition.json. Tests write such a
 * file into the profile folder of their Stage and then read the static properties that depend on
 * it. The file has to be written before the first read in a test, since the values are asked for
 * just once afterwards.
 */
using Xunit;

namespace Ostrel.Tests;

public sealed class EditionTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_shipped_edition_has_its_names()
    {
        Assert.Equal("noctovapro-google", AppIdentifier.ApplicationIdentifier);
        Assert.Equal("Tavoro", ProductNameIdentifier.ProductNameInApp);
    }

    /// <summary>
    /// The rows cover a plain product name, an explicit name for the app, and JSON that breaks off,
    /// where defaults step in. Spaces in the name become no-break spaces, and the identifier gains
    /// "-google".
    /// </summary>
    [Theory]
    [InlineData("""{"productName": "The Sky", "productNameInApp": "", "appID": ""}""", "The\u00A0Sky, The\u00A0Sky!", "defaultAppID-google")]
    [InlineData("""{"appID": "mine", "productNameInApp": "X"}""", "X, X!", "mine-google")]
    [InlineData("{", "Tavoro, Tavoro!", "defaultAppID-google")]
    public void What_an_edition_lacks_has_a_default(string file, string text, string id)
    {
        // Points the shipped folder at the profile, so that the file written next counts as the
        // shipped one.
        Paths.StreamingAssetsPath = Paths.PersistentDataPath;
        File.WriteAllText(Path.Combine(Paths.StreamingAssetsPath, "edition.json"), file);

        Assert.Equal((text, id), (ProductNameIdentifier.ReplaceAppName("%{RT_APP_NAME}, %{RT_APP_NAME}!"), AppIdentifier.ApplicationIdentifier));
        Assert.Equal(36, PushServiceIdentifier.AppID.Length);
    }

    [Fact]
    public void A_file_in_the_profile_stands_over_the_shipped_one_entry_by_entry()
    {
        File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "edition.json"), """{"serverURL": "http://127.0.0.1:5000/", "couchServerURL": null}""");
        // The closing slash of the address is cut off, and the identifier, which the profile's
        // file doesn't mention, still comes from the shipped edition.
        Assert.Equal(("http://127.0.0.1:5000", "", "noctovapro-google"), (Paths.ServerURL, Paths.CouchServerURL, AppIdentifier.ApplicationIdentifier));
    }

    /// <summary>
    /// Https may go to any host, http to loopback addresses. The host 127.0.0.1.example.org merely
    /// begins like one, so comparing the start of the text wouldn't do.
    /// </summary>
    [Theory]
    [InlineData("https://example.org", true)]
    [InlineData("https://example.org/tavoro/", true)]
    [InlineData("http://localhost:8080", true)]
    [InlineData("http://[::1]:8080", true)]
    [InlineData("http://example.org", false)]
    [InlineData("http://127.0.0.1.example.org", false)]
    [InlineData("ftp://127.0.0.1", false)]
    [InlineData("/etc", false)]
    [InlineData("example.org", false)]
    public void Plain_http_is_spoken_with_this_machine_only(string address, bool isSpoken)
    {
        using var log = new LogLines();
        // With two dollar signs single braces are plain JSON, and double ones insert the address.
        File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "edition.json"), $$"""{"serverURL": "{{address}}"}""");
        Assert.Equal(isSpoken ? address.TrimEnd('/') : "", Paths.ServerURL);
        // A second read, to show that a refused address is logged once and not at each access.
        _ = Paths.ServerURL;
        Assert.Equal(isSpoken ? 0 : 1, log.Errors.Count);
    }
}
