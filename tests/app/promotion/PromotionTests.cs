using Ostrel.NoctovaPro;
using Ostrel.Server;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What the program offers of the maker's others, as soon as a server names them.</summary>
public sealed class PromotionTests : IDisposable
{
    private const string Page = "https://example.org/eclipses";

    private readonly Stage _stage = new(1280, 800) { IsBlind = true };
    private readonly TestServer _server = new();
    private readonly Packages _packages = new();
    private string _opened = "";

    public PromotionTests()
    {
        Platform.Opener = address => (_opened = address).Length > 0;
        ServiceInitializer.RegisterInstance<IInstalledPackages>(_packages);
        var icon = new Texture(24, 24, PixelFormat.Rgba8);
        icon.Pixels(0).Fill(255);
        _server.Files["/icon-x24"] = new(icon.Encode(PictureFormat.Png), "image/png");
        icon.Dispose();
        _server.Answers["app"] = _ => $$"""
            {"data": {"app": {"id": "1"}, "apps": [{"id": "e", "name": "eclipses", "title": "Eclipses", "platform": "android",
              "bundleId": "com.ostrel.eclipses", "marketId": "com.ostrel.eclipses", "marketUrl": "{{Page}}", "scheme": "eclipse",
              "icon": {"id": "i", "sourceUrl": "{{_server.Address}}/icon-", "sizes": ["x24"]} }, {{Edition(Versions.BundleId)}}, {{Edition("com.ostrel.other")}}]} }
            """;
        File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "edition.json"), $$"""{"mainEndpoint": "{{_server.Address}}"}""");
    }

    private static PromoButtonControl Button => SceneObject.FindAny<EventInfoCard>()!.TopBlock.AdButton;

    public void Dispose()
    {
        _stage.Dispose();
        _server.Dispose();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_card_of_an_eclipse_leads_to_the_program_for_eclipses(bool isInstalled)
    {
        _packages.Identifiers = isInstalled ? ["com.ostrel.eclipses"] : [];
        Start();
        var eclipse = Open(CalendarEventType.TotalSolarEclipse);
        Assert.True(_stage.StepUntil(() => Button.Picture.Alpha == 1, 20));
        Picture("card");
        Assert.False(SceneObject.FindAny<EventInfoCard>()!.BannerTab.TopBlock.AdButton.SceneObject.Active);
        var middle = Button.Button.ScreenMiddle;
        _stage.Click(middle.X, middle.Y);
        _stage.Step(2);
        Assert.StartsWith(isInstalled ? $"eclipse://event/eventId={eclipse.Id}&jd=24" : Page, _opened);

        Open(CalendarEventType.Conjunction);
        Assert.Equal((0, false), (Button.Height, Button.SceneObject.Active));
    }

    [Fact]
    public void The_menu_offers_another_program()
    {
        Start();
        Show(new MainMenuState(NavigationSource.Button, 0));
        var pictures = new List<AppPicture>();
        SceneObject.FindAll(pictures);
        Assert.True(_stage.StepUntil(() => pictures.Single().Alpha == 1, 20));
        Picture("menu");
        var middle = pictures[0].ScreenMiddle;
        _stage.Click(middle.X, middle.Y);
        _stage.Step(2);
        Assert.Equal(Page, _opened);
    }

    /// <summary>One of this program, which is here itself.</summary>
    private static string Edition(string bundle) => $$"""
        {"id": "{{bundle}}", "name": "{{bundle}}", "platform": "android", "bundleId": "{{bundle}}", "marketId": "{{bundle}}", "scheme": "{{bundle}}",
         "baseScheme": "NoctovaPro", "icon": {"id": "i", "sourceUrl": "x"} }
        """;

    private void Start()
    {
        UsualStart.Load();
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null && AppIds.Instance.AppByName("eclipses") != null, 20));
    }

    private void Show(IPanelState state)
    {
        var navigation = ServiceInitializer.Instance<NavigationManager>()!;
        navigation.Open(state);
        _stage.Step(2);
        Assert.True(_stage.StepUntil(() => !navigation.IsTransitInProgress, 5));
        _stage.Step(5);
    }

    private void Picture(string name)
    {
        if (Environment.GetEnvironmentVariable("PICTURES") is not { } folder)
            return;
        _stage.Step(5);
        File.WriteAllBytes(Path.Combine(folder, $"promotion-{name}.png"), _stage.Picture().Encode(PictureFormat.Png));
    }

    private CalendarEvent Open(CalendarEventType type)
    {
        var e = ServiceInitializer.Instance<Sky.Calendar.ICalendarDataProvider>()!.GetEvents().First(it => it.Type == type);
        Show(new EventInfoCardState(e, NavigationSource.Item) { TabName = "0" });
        return e;
    }

    private sealed class Packages : IInstalledPackages
    {
        public IEnumerable<string> Identifiers { get; set; } = [];
    }
}
