using System.Text.RegularExpressions;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The running program on 12 January 2025, 20:20 in Greenwich. All tests of a class share it.</summary>
public sealed class SharingProgram : IDisposable
{
    private readonly Stage _stage = new() { SkipsPictures = true };

    public SharingProgram()
    {
        WallClock.Utc = new(2025, 1, 12, 20, 20, 0, DateTimeKind.Utc);
        UsualStart.Load();
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        Sky.LocationProvider.CurrentLocation = new(51.48, 0, 50);
        Step(5);
    }

    public static IObjects Objects => ServiceInitializer.Instance<IObjects>()!;
    public static ISkyObjectsInfoProvider Names => ServiceInitializer.Instance<ISkyObjectsInfoProvider>()!;
    public static SkyParams Now => Sky.SkyParamsProvider().Now;
    private static ISkyCore Sky => ServiceInitializer.Instance<ISkyCore>()!;
    private static NavigationManager Navigation => ServiceInitializer.Instance<NavigationManager>()!;

    public SkyObject Planet(int id) => Objects.SkyObject(SkyObjectType.Planet, id)!;

    /// <summary>Makes a card into its picture.</summary>
    /// <returns>The file, and what stands on the card.</returns>
    internal (byte[] Picture, IReadOnlyList<string> Texts) Capture(string name, IPanelState state)
    {
        string? path = null;
        var (answers, texts) = (0, new List<SpriteText>());
        IReadOnlyList<string> shown = [];
        ServiceInitializer.Instance<ICaptureScreenshotManager>()!.Capture(state, (_, _, _, sharing, _, _) => (path, answers) = (sharing, answers + 1));
        Until(() =>
        {
            if (SceneObject.FindAny<BaseSharing>() is { IsReady: true } card)
            {
                texts.Clear();
                card.SceneObject.All(texts, inactive: false);

                // Also those that are read for the first time.
                var icons = new List<CompositeIcon>();
                card.SceneObject.All(icons, inactive: false);
                Assert.DoesNotContain(icons, static icon => icon.IsWaiting);
                shown = [.. texts.Where(static text => text.FinalAlpha > 0).Select(static text => Regex.Replace(text.DisplayString, "<.*?>", ""))];
            }

            return answers > 0;
        });
        var file = File.ReadAllBytes(path!);
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            File.WriteAllBytes(Path.Combine(folder, $"share-{name}.png"), file);
        return (file, shown);
    }

    /// <summary>What is told stands there; nothing is cut, and no key stands in for a text.</summary>
    internal void Check(string name, IPanelState state, params string[] told)
    {
        var (picture, texts) = Capture(name, state);
        using (var decoded = Texture.Decode(picture))
            Assert.Equal((1024, 1024), (decoded!.Width, decoded.Height));
        foreach (var text in told)
            Assert.Contains(text, texts);
        Assert.DoesNotContain(texts, static text =>
            text.EndsWith("...", StringComparison.Ordinal) || text.Contains('_', StringComparison.Ordinal) || text == "-");
    }

    internal void Open(IPanelState state)
    {
        Navigation.Open(state);
        Settle();
    }

    internal void Back()
    {
        Navigation.BackToMainScreen();
        Settle();
    }

    internal void Click(Control control)
    {
        _stage.Click(control.ScreenMiddle.X, control.ScreenMiddle.Y);
        Step(2);
    }

    internal void TakeFailures() => _stage.TakeFailures();
    internal void Press(Key key) => _stage.Press(key);
    internal void Step(int frames) => _stage.Step(frames);
    internal void Resize(int width, int height) => _stage.Resize(width, height);
    internal void Until(Func<bool> test) => Assert.True(_stage.StepUntil(test, 20));

    /// <summary>What the window shows, for whoever wants to look.</summary>
    internal void Save(string name)
    {
        if (Environment.GetEnvironmentVariable("PICTURES") is not { } folder)
            return;
        Step(3);
        File.WriteAllBytes(Path.Combine(folder, $"share-{name}.png"), _stage.Picture().Encode(PictureFormat.Png));
    }

    public void Dispose() => _stage.Dispose();

    private void Settle()
    {
        Step(1);
        Until(() => !Navigation.IsTransitInProgress);
        Step(10);
    }
}
