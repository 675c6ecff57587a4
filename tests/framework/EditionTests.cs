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

    [Theory]
    [InlineData("""{"productName": "The Sky", "productNameInApp": "", "appID": ""}""", "The\u00A0Sky, The\u00A0Sky!", "defaultAppID-google")]
    [InlineData("""{"appID": "mine", "productNameInApp": "X"}""", "X, X!", "mine-google")]
    [InlineData("{", "Tavoro, Tavoro!", "defaultAppID-google")]
    public void What_an_edition_lacks_has_a_default(string file, string text, string id)
    {
        Paths.StreamingAssetsPath = Paths.PersistentDataPath;
        File.WriteAllText(Path.Combine(Paths.StreamingAssetsPath, "edition.json"), file);

        Assert.Equal((text, id), (ProductNameIdentifier.ReplaceAppName("%{RT_APP_NAME}, %{RT_APP_NAME}!"), AppIdentifier.ApplicationIdentifier));
        Assert.Equal(36, PushServiceIdentifier.AppID.Length);
    }
}
