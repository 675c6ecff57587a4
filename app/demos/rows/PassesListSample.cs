using System.Collections;
using Ostrel.NoctovaPro;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>When a body rises, culminates and sets; the buttons take the next dwarf planet, and begin up to four days earlier or three later.</summary>
internal static class PassesListSample
{
    // Where only passes that can be seen are listed.
    private const int CompactViewItemsCount = 5;

    [Scene("PassesList", "Rise, highest point and set, day by day")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildOverSky("PassesList", Fill);

    private static void Fill(SampleRoom room)
    {
        var (sky, shown, days, fullView) = (new SampleSky(), 0, -4, false);
        var dwarfs = sky.Objects.SkyObjects<SolarObject>(SkyObjectType.Dwarf).ToArray();
        var list = TemplateParts.Create<PassesList>("Templates/Rows/PassesList", room.Middle)!;
        list.TimeClicked = (one, when, _) =>
            room.Say($"OnTimeClicked: {sky.Describe(one, when)} NOW: {TimeUtils.LocalDate(sky.Now.Jd, sky.Now.TimeZone!)}");
        room.AddButton("Object", () =>
        {
            shown = (shown + 1) % dwarfs.Length;
            Show();
        });
        room.AddButton("Time", () =>
        {
            days = days == 3 ? -4 : days + 1;
            Show();
        });
        room.AddSwitch("Full view", fullView, isOn =>
        {
            fullView = isOn;
            Show();
        });
        Show();

        void Show() => list.Init(new ObjectInfoProvider(dwarfs[shown]), new(sky.Now.Jd + days, sky.Now), !fullView, CompactViewItemsCount, int.MaxValue);
    }
}
