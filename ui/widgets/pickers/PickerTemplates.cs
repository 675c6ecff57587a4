/*
 * Builds the scene objects of the time picker under the given root: the marked row, six drums and
 * a colon, then the DrumTimePicker that links them and the TimePickView that arranges them. The
 * drums come first because the picker wires them in OnCreate and does nothing if one is missing.
 */
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>The drums of date and time.</summary>
internal static class PickerTemplates
{
    /// <summary>
    /// With the radius this sets the items round a drum: 2π · 98 / 44 is about 14, a step of some
    /// 25.7 degrees.
    /// </summary>
    private const float ItemHeight = 44;
    private const float Radius = 98;

    [Resource("Templates/Interface/TimePick")]
    private static void TimePick(SceneObject root)
    {
        // The middle row, which counts.
        root.AddShape("line", "round-8", "CardColor", line => (line.Anchor, line.DesignSize) = ([BOTH_SIDE, CENTER], new(0, ItemHeight)));
        var home = new SceneObject("drums", root);
        var left = 0f;
        // Each call starts where the last drum ended, so their order gives the left edges 0, 92,
        // 156, 200, 244 and 288. TimePickView sets them anew with its gaps, and the last drum then
        // ends at 368.
        var (year, month, day) = (Add("year", 92), Add("month", 64), Add("day", 44));
        var (hour, minute, am) = (Add("hour", 44), Add("minute", 44), Add("am", 52));
        (am.MinIndex, am.MaxIndex, year.GathersSpeed) = (0, 1, true);
        var colon = home.AddText("colon", ":", sizeTag: "TitleSize", before: text =>
            (text.Anchor, text.DesignSize, text.HorizontalAlignment, text.TruncateMode) =
                ([MIN_SIDE, CENTER], new(6, ItemHeight), HorizontalAlignment.Center, TruncateMode.DoNothing));
        var picker = home.Add<DrumTimePicker>(it =>
        {
            (it.Anchor, it.DesignSize) = ([CENTER, BOTH_SIDE], new(372, 0));
            it.Year = year;
            it.Month = month;
            it.Day = day;
            it.Hour = hour;
            it.Minute = minute;
            it.Am = am;
            it.Colon = colon;
        });
        root.Add<TimePickView>(view => (view.DesignSize, view.TimePicker) = (new(372, 2 * Radius), picker));

        TextDrum Add(string name, float width)
        {
            var drum = new SceneObject(name, home).Add<TextDrum>(it =>
            {
                (it.Anchor, it.DesignSize, it.BorderMin) = ([MIN_SIDE, CENTER], new(width, 2 * Radius), new(left, 0));
                (it.ItemHeight, it.DrumRadius, it.ColorTag, it.FontSizeTag) = (ItemHeight, Radius, "TextColor", "TitleSize");
            });
            left += width;
            return drum;
        }
    }
}
