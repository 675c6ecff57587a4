using System.Globalization;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Cards as they are shared, in the running program.</summary>
public sealed class SharingCardTests(SharingCardTests.Program program) : IClassFixture<SharingCardTests.Program>
{
    [Fact]
    public void An_object_with_its_figures()
    {
        var jupiter = program.Objects.SkyObject(SkyObjectType.Planet, 5)!;
        using var picture = program.Capture("jupiter", new SharingObjectInfoCardState(jupiter, program.Now, "0", null, false));
        Assert.Equal((1024, 1024), (picture.Width, picture.Height));
    }

    /// <summary>12 January 2025, 20:20 in Greenwich.</summary>
    public sealed class Program : IDisposable
    {
        private readonly Stage _stage = new();

        public Program()
        {
            WallClock.Utc = new(2025, 1, 12, 20, 20, 0, DateTimeKind.Utc);
            _stage.SkipsPictures = true;
            UsualStart.Load();
            Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
            Sky.LocationProvider.CurrentLocation = new(51.48, 0, 50);
            _stage.Step(5);
        }

        public IObjects Objects => ServiceInitializer.Instance<IObjects>()!;
        public SkyParams Now => Sky.SkyParamsProvider().Now;
        private static ISkyCore Sky => ServiceInitializer.Instance<ISkyCore>()!;

        internal Texture Capture(string name, IPanelState state)
        {
            string? path = null;
            var answers = 0;
            ServiceInitializer.Instance<ICaptureScreenshotManager>()!.Capture(state, (_, _, _, sharing, _, _) => (path, answers) = (sharing, answers + 1));
            Assert.True(_stage.StepUntil(() => answers > 0));
            var file = File.ReadAllBytes(path!);
            if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
                File.WriteAllBytes(Path.Combine(folder, $"share-{name}.png"), file);
            return Texture.Decode(file)!;
        }

        internal void Open(IPanelState state)
        {
            var navigation = ServiceInitializer.Instance<NavigationManager>()!;
            navigation.Open(state);
            _stage.Step();
            Until(() => !navigation.IsTransitInProgress);
            _stage.Step(10);
        }

        internal void Click(Control control)
        {
            _stage.Click(control.ScreenMiddle.X, control.ScreenMiddle.Y);
            _stage.Step(2);
        }

        internal void Until(Func<bool> test) => Assert.True(_stage.StepUntil(test, 20));

        internal void Save(string name)
        {
            _stage.Step(3);
            if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
                File.WriteAllBytes(Path.Combine(folder, $"share-{name}.png"), _stage.Picture().Encode(PictureFormat.Png));
        }

        public void Dispose() => _stage.Dispose();
    }
}
