using System.Reflection;
using Ostrel.Interface.Media;
using Ostrel.NoctovaPro;
using Ostrel.Service.Media;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.Media;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The pictures on a card.</summary>
public sealed class CardPictureTests(RunningProgram program) : ObjectCardTest(program)
{
    /// <summary>They shine through each other.</summary>
    [Fact]
    public void The_picture_of_a_galaxy_takes_the_place_of_its_sign_also_when_it_comes_later()
    {
        Start("2025-01-12T20:20:00");
        Open(DeepSky("AndromedaGalaxy"), "0");
        Assert.True(Stage.StepUntil(() => Card.Picture.Sprite.SceneObject.Active));
        Assert.False(Card.Header.IconContainer!.SceneObject.Active);
    }

    /// <summary>Whoever soon comes back finds them.</summary>
    [Fact]
    public void Each_closing_leaves_the_pictures_for_as_long()
    {
        Start("2025-01-12T20:20:00");
        foreach (var seconds in new[] { 15, 10 })
        {
            Open(Planet(4), "0");
            var views = new List<SequentialView>();
            Card.BannerTab.MediaPictures.Banner!.SceneObject.All(views);
            var picture = Assert.Single(views, static view => view.IsRunning);
            Assert.True(Stage.StepUntil(() => picture.Front?.Alpha == 1));
            Navigation.Back();
            Stage.Step(seconds, 1);
            Assert.Equal(1, picture.Front!.Alpha);
        }
    }

    /// <summary>The window has as many pixels as before, and its scale is told a moment later.</summary>
    [Fact]
    public void On_a_display_of_another_density_the_picture_keeps_its_column()
    {
        Start("2025-01-12T20:20:00");
        Open(Planet(4), "0");
        var (banner, views) = (SceneObject.FindAny<BannerPicture>()!, new List<SequentialView>());
        SceneObject.FindAll(views);
        var picture = Assert.Single(views, static view => view.IsRunning);
        Assert.True(Stage.StepUntil(() => picture.Front?.OptionalTexture != null));
        Stage.Resize(1280, 800, scale: 2);
        Stage.Step(30);
        Assert.Equal(640, banner.PixelSize.X, 1f);
        Assert.Equal(640, picture.Front!.PixelSize.X, 1f);
    }

    /// <summary>A server may have several of each; only those of events include a map.</summary>
    [Fact]
    public void Among_the_pictures_of_an_object_nothing_leads_to_a_map()
    {
        Start("2025-01-12T20:20:00");
        Open(Planet(31), "0");
        var banner = Card.BannerTab.MediaPictures.Banner!;
        var picture = banner.GetMedia(0)!;
        banner.Init([picture, picture], 0);
        Assert.False(banner.SceneObject.Find("to-map")!.Active);
        banner.MoveToIndex(BannerPicture.MapIndex);
        Assert.False(banner.SceneObject.Find("open-map")!.Active);
    }

    [Fact]
    public void A_picture_that_comes_late_leaves_the_text_where_it_is()
    {
        Start("2025-01-12T20:20:00");
        Open(Planet(31), "0");
        var (tab, pictures, text) = (Card.BannerTab, Card.BannerTab.MediaPictures, Card.BannerTab.InfoFigureItem);
        var (banner, picture) = (pictures.Banner!, pictures.Banner!.GetMedia(0)!);
        banner.Activate(false);
        pictures.ResetContent!();
        Stage.Step(90);
        var place = text.ScreenMiddle.Y;
        banner.Init([picture], 0);
        pictures.ResetContent();
        Stage.Step(5);
        Assert.Equal(place, text.ScreenMiddle.Y, 1f);
        Assert.InRange(tab.ScrollPosition, banner.DesignSize.Y - 1, banner.DesignSize.Y + 1);
        tab.ScrollToPos(0, animated: false, discrete: false);
        Stage.Step(2);
        Assert.True(banner.IsRunning);
    }

    /// <summary>Whoever else waits for the same answer would be left without it.</summary>
    [Fact]
    public void An_answer_for_a_card_that_is_gone_is_dropped()
    {
        Start("2025-01-12T20:20:00");
        var (provider, told) = (DispatchProxy.Create<IObjectInfoProvider, SlowServer>(), 0);
        var pictures = new SceneObject("pictures").Add<MediaPicturesController>();
        pictures.ResetContent = () => told++;
        pictures.Init(provider);
        var server = (SlowServer)provider;
        server.Answer();
        Assert.Equal(1, told);

        pictures.Init(provider);
        pictures.SceneObject.Destroy();
        Stage.Step();
        server.Answer();
        Assert.Equal(1, told);
    }

    /// <summary>The server names it, and nobody has the file.</summary>
    [Fact]
    public void A_picture_that_never_comes_leaves_no_blank_place()
    {
        Start("2025-01-12T20:20:00");
        Open(Planet(31), "0");
        var (pictures, banner) = (Card.BannerTab.MediaPictures, Card.BannerTab.MediaPictures.Banner!);
        var (picture, missing) = (banner.GetMedia(0)!, Missing("a"));
        var provider = DispatchProxy.Create<IObjectInfoProvider, SlowServer>();
        pictures.Init(provider);
        var server = (SlowServer)provider;
        server.Name(SkyObjectMediaType.InfoCard, [missing, picture]);
        Assert.True(Stage.StepUntil(() => banner.GetMedia(0) == picture));
        Assert.Null(banner.GetMedia(1));
        Assert.True(banner.ShowPicture);

        server.Name(SkyObjectMediaType.InfoCard, [missing, Missing("b")]);
        server.Name(SkyObjectMediaType.Hint, [missing]);
        Assert.True(banner.ShowPicture && pictures.ExtraPicture!.ShowPicture);
        Assert.True(Stage.StepUntil(() => !banner.ShowPicture));
        Assert.Null(Card.BannerTab.CreateItem(0, 0));
        Card.BannerTab.ScrollToPos(10000, animated: false, discrete: false);
        Assert.True(Stage.StepUntil(() => !pictures.ExtraPicture.ShowPicture));

        static MediaItem<ImageContent> Missing(string id) =>
            new(id, new ImageContent("en", "http://127.0.0.1:9/", [new MediaFile(id, "none.jpg", "\"e\"", 800, 450, 1, "image/jpeg")]));
    }

    /// <summary>Has no picture, and says so when it is told to.</summary>
    public class SlowServer : DispatchProxy
    {
        public Action Answer { get; private set; } = null!;
        public Action<SkyObjectMediaType, List<MediaItem<ImageContent>>> Name { get; private set; } = null!;

        protected override object? Invoke(MethodInfo? targetMethod, object?[]? args)
        {
            Name = (type, media) => ((MediaLoadedCompletion)args![0]!)(type, media);
            Answer = () => Array.ForEach(args!, static it => (it as NoSkyObjectMediaFoundHandler)?.Invoke(SkyObjectMediaType.InfoCard));
            return null;
        }
    }
}
