/*
 * Shows three upright drums in columns, each with its position written beside it, and a flat one
 * below. Add makes a column, and its last argument sets how that drum differs; the flat drum is
 * made directly and writes no value.
 */
using System.Collections;
using System.Globalization;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>A drum that turns freely, one that rests at whole steps, one with two ends, and one on its side.</summary>
internal static class SpinnerCards
{
    [Scene(Showcase.Name)]
    private static IEnumerator Build(Scene scene)
    {
        var room = Showcase.AddCard(scene, "Drums", 260);
        Add(room, 0, _ => { });
        Add(room, 1, drum => drum.Discretization = 10);
        Add(room, 2, drum => (drum.Physics, drum.MinimalPos, drum.MaximalPos) = (Spinner.PhysicsType.BORDER_SLOWDOWN, 0, 1000));
        TemplateParts.Create<Spinner>("Templates/Interface/DrumFlat", room, drum => drum.Anchor = [CENTER, MIN_SIDE]);
        yield break;
    }

    private static void Add(SceneObject room, int column, Action<Spinner> before)
    {
        // Columns are 88 apart. The label is 72 wide and the drum starts 12 further in, so column
        // 2 has them at 176 and 188.
        var value = room.AddText("value", "0", "SecondaryTextColor", "CaptionSize", text =>
        {
            (text.Anchor, text.DesignSize, text.BorderMin) = ([MIN_SIDE, MIN_SIDE], new(72, 24), new(column * 88, 64));
            text.HorizontalAlignment = HorizontalAlignment.Center;
        });
        TemplateParts.Create<Spinner>("Templates/Interface/Drum", room, drum =>
        {
            (drum.Anchor, drum.BorderMin) = ([MIN_SIDE, MAX_SIDE], new(12 + (column * 88), 0));
            // One handler serves sliding, updating and stopping, so the number follows the drum in
            // all three and ends on its resting position.
            drum.OnSlided = drum.OnUpdated = drum.OnStoped = (_, position, _) => value.Text = position.ToString("0", CultureInfo.InvariantCulture);
            before(drum);
        });
    }
}
