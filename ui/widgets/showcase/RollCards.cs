/*
 * Shows the month names on an endless arch. MonthRoll makes an item for any index and gives its
 * place and size on the curve; each Month sets its own letter size and alpha from its progress.
 * Both draw on Height, a parabola over the progress from 0 to 1, so place, size and strength
 * change together.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;

namespace Ostrel;

/// <summary>The months on an arch. Whichever one taps comes to its top.</summary>
internal static class RollCards
{
    [Scene(Showcase.Name)]
    private static IEnumerator Build(Scene scene)
    {
        Showcase.AddCard(scene, "Curve roll", 80).AddFilling<MonthRoll>("months", roll => roll.MouseControl = true);
        yield break;
    }

    private sealed class MonthRoll : CurveRoll
    {
        public override Control CreateItem(int index)
        {
            var month = new SceneObject("month", SceneObject).Add<Month>(it =>
            {
                (it.Font, it.HorizontalAlignment, it.ColorTag) = (InterfaceFonts.Bold, HorizontalAlignment.Center, "TextColor");
                // Index may be negative, and % keeps the sign, hence the added 12: -1 gives (-1 +
                // 12) % 12 = 11, December, and 12 gives January.
                it.Text = CultureInfo.InvariantCulture.DateTimeFormat.AbbreviatedMonthNames[((index % 12) + 12) % 12];
            });
            month.ColorizeByTag(Styles.Instance.ColorByKey);
            return month;
        }

        /// <summary>
        /// Scrolling goes by the first item in view, so half the visible count is taken off to
        /// bring the tapped one to the middle.
        /// </summary>
        public override void OnItemClick(int index) => ScrollToItem(index - (VisibleCount / 2), animated: true);

        // The larger ones in the middle stand farther apart.
        public override Vector2 CurveOffset(float progress) =>
            Size(inPoints: true) * new Vector2(progress - (0.04f * MathF.Sin(MathF.Tau * progress)), 0.2f + (0.45f * Height(progress)));

        /// <summary>
        /// From 40 by 24 at the ends to 64 by 40 at the top.
        /// </summary>
        public override Vector2 CurveSize(float progress) => new Vector2(40, 24) + (new Vector2(24, 16) * Height(progress));
    }

    private sealed class Month : SpriteText, ICurveRollItem
    {
        /// <summary>
        /// At the top the letters are 24 high and alpha, 0.8 * 1.44, is cut to 1; at the ends they
        /// are 12 and about 0.35.
        /// </summary>
        public void VisualProgressDidChanged(float progress)
        {
            BaseCharacterSize = MathF.Round(12 + (12 * Height(progress)));
            Alpha = Math.Clamp(0.8f * (Height(progress) + 0.44f), 0, 1);
        }
    }

    /// <summary>1 at the top of the arch, 0 at its ends.</summary>
    private static float Height(float progress) => 1 - (4 * (progress - 0.5f) * (progress - 0.5f));
}
