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

    [Fact]
    public void Look()
    {
        SkyObject Of(SkyObjectType type, Func<SkyObject, bool> test) => program.Objects.SkyObjects(type).First(test);
        var Halley = Of(SkyObjectType.Comet, static it => it.name == "1P/Halley");
        SkyObject Obj(int id) => program.Objects.SkyObject(SkyObjectType.Planet, id)!;
        foreach (var (name, state) in new (string, IPanelState)[]
        {
            ("mars-altitude", new SharingObjectInfoCardState(Obj(4), program.Now, "1", "0", false)),
            ("jupiter-events", new SharingObjectInfoCardState(Obj(5), program.Now, "2", null, false)),
            ("jupiter-passes", new SharingObjectInfoCardState(Obj(5), program.Now, "3", null, true)),
            ("sirius", new SharingObjectInfoCardState(Of(SkyObjectType.Star, it => program.Names.GetTitle(it) == "Sirius"), program.Now, "0", null, false)),
            ("m31", new SharingObjectInfoCardState(Of(SkyObjectType.DeepSpace, it => program.Names.GetMainTag(it) == "AndromedaGalaxy"), program.Now, "0", null, false)),
            ("orion", new SharingObjectInfoCardState(Of(SkyObjectType.Constellation, it => program.Names.GetTitle(it) == "Orion"), program.Now, "0", null, false)),
            ("halley", new SharingObjectInfoCardState(Halley, program.Now, "0", null, false)),
            ("halley-magnitude", new SharingObjectInfoCardState(Halley, program.Now, "1", "1", false)),
            ("halley-space", new SharingObjectInfoCardState(Halley, program.Now, "1", "2", false)),
            ("perseids", new SharingObjectInfoCardState(Of(SkyObjectType.MeteorShower, it => program.Names.GetTitle(it)!.Contains("Perseid")), program.Now, "0", null, false)),
            ("station", new SharingObjectInfoCardState(program.Objects.SkyObject(SkyObjectType.Satellite, 25544)!, program.Now, "0", null, false)),
            ("moon", new SharingObjectInfoCardState(Obj(31), program.Now, "0", null, false)),
        })
            program.Capture(name, state).Dispose();
        var events = ServiceInitializer.Instance<Ostrel.Sky.Calendar.ICalendarDataProvider>()!;
        foreach (var (name, day, type) in new[] { ("solar-2027", "2027-08-02", "Solar"), ("solar-2028", "2028-07-22", "Solar"), ("lunar-2029", "2029-12-20", "Lunar"),
            ("conjunction", "2025-08-12", "Conjunction") })
        {
            var jd = TimeUtils.GetNowJD() + (DateTime.Parse(day, CultureInfo.InvariantCulture) - WallClock.Utc.Date).TotalDays;
            var e = events.GetEvents(jd - 1, 3, false).First(it => it.Type.ToString().Contains(type, StringComparison.Ordinal));
            program.Capture(name, new SharingEventInfoCardState(e, program.Now, "0", null, null)).Dispose();
            program.Capture(name + "-figures", new SharingEventInfoCardState(e, new(e.StartDate, program.Now), "1", null, null)).Dispose();
        }
    }

    /// <summary>12 January 2025, 20:20 in Greenwich.</summary>
    public sealed class Program : IDisposable
    {
        private readonly Stage _stage = new();

        public Program()
        {
            WallClock.Utc = new(2025, 1, 12, 20, 20, 0, DateTimeKind.Utc);
            _stage.SkipsPictures = true;
            Scenes.Load("Boot");
            Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
            Sky.LocationProvider.CurrentLocation = new(51.48, 0, 50);
            _stage.Step(5);
        }

        public ISkyObjectsInfoProvider Names => ServiceInitializer.Instance<ISkyObjectsInfoProvider>()!;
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
