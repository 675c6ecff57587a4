using System.Globalization;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Cards as they are shared, in the running program.</summary>
public sealed class SharingCardTests(SharingProgram program) : IClassFixture<SharingProgram>
{
    [Fact]
    public void Look()
    {
        SkyObject Of(SkyObjectType type, Func<SkyObject, bool> test) => SharingProgram.Objects.SkyObjects(type).First(test);
        var (now, names) = (SharingProgram.Now, SharingProgram.Names);
        var Halley = Of(SkyObjectType.Comet, static it => it.name == "1P/Halley");
        foreach (var (name, state) in new (string, IPanelState)[]
        {
            ("jupiter", new SharingObjectInfoCardState(program.Planet(5), now, "0", null, false)),
            ("mars-altitude", new SharingObjectInfoCardState(program.Planet(4), now, "1", "0", false)),
            ("jupiter-events", new SharingObjectInfoCardState(program.Planet(5), now, "2", null, false)),
            ("jupiter-passes", new SharingObjectInfoCardState(program.Planet(5), now, "3", null, true)),
            ("sirius", new SharingObjectInfoCardState(Of(SkyObjectType.Star, it => names.GetTitle(it) == "Sirius"), now, "0", null, false)),
            ("m31", new SharingObjectInfoCardState(Of(SkyObjectType.DeepSpace, it => names.GetMainTag(it) == "AndromedaGalaxy"), now, "0", null, false)),
            ("orion", new SharingObjectInfoCardState(Of(SkyObjectType.Constellation, it => names.GetTitle(it) == "Orion"), now, "0", null, false)),
            ("halley", new SharingObjectInfoCardState(Halley, now, "0", null, false)),
            ("halley-magnitude", new SharingObjectInfoCardState(Halley, now, "1", "1", false)),
            ("halley-space", new SharingObjectInfoCardState(Halley, now, "1", "2", false)),
            ("perseids", new SharingObjectInfoCardState(Of(SkyObjectType.MeteorShower, it => names.GetTitle(it)!.Contains("Perseid")), now, "0", null, false)),
            ("station", new SharingObjectInfoCardState(SharingProgram.Objects.SkyObject(SkyObjectType.Satellite, 25544)!, now, "0", null, false)),
            ("moon", new SharingObjectInfoCardState(program.Planet(31), now, "0", null, false)),
        })
            program.Capture(name, state).Dispose();
        var events = ServiceInitializer.Instance<ICalendarDataProvider>()!;
        foreach (var (name, day, type) in new[] { ("solar-2027", "2027-08-02", "Solar"), ("solar-2028", "2028-07-22", "Solar"), ("lunar-2029", "2029-12-20", "Lunar"),
            ("conjunction", "2025-08-12", "Conjunction") })
        {
            var jd = TimeUtils.GetNowJD() + (DateTime.Parse(day, CultureInfo.InvariantCulture) - WallClock.Utc.Date).TotalDays;
            var e = events.GetEvents(jd - 1, 3, false).First(it => it.Type.ToString().Contains(type, StringComparison.Ordinal));
            program.Capture(name, new SharingEventInfoCardState(e, now, "0", null, null)).Dispose();
            program.Capture(name + "-figures", new SharingEventInfoCardState(e, new(e.StartDate, now), "1", null, null)).Dispose();
        }
    }
}
