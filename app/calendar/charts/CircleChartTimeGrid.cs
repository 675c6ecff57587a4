namespace Ostrel.NoctovaPro;

/// <summary>The hours round a ring chart, three by three: numbers, and dashes between them and the chart.</summary>
public sealed class CircleChartTimeGrid : Control
{
    /// <summary>Points that it needs outside of the rings; and where its dashes stand.</summary>
    public const float Reach = 26, DashMiddle = 7;

    // Numbers are wider than high, and beside the chart an arrow may stand before them.
    private const float NumberMiddle = 18, NumberMiddleBeside = 21;
    private const int Marks = 8;

    // An arrow this near to a dash takes its place. Degrees.
    private const float ArrowReach = 10;

    public Control[] Dashes { get; set; } = [];
    public Control[] Digits { get; set; } = [];

    /// <param name="radius">Of the outer edge of the rings, in points.</param>
    public void Place(float radius)
    {
        for (var i = 0; i < Marks; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Marks);
            Dashes[i].BorderMin = new(2 * sin * (radius + DashMiddle), 2 * cos * (radius + DashMiddle));
            Digits[i].BorderMin = new(2 * WholePixel(sin * (radius + NumberMiddleBeside)), 2 * WholePixel(cos * (radius + NumberMiddle)));
        }
    }

    /// <summary>Hides the dashes on which arrows stand.</summary>
    /// <param name="arrows">Degrees.</param>
    public void SetActiveDashes(params ReadOnlySpan<float> arrows)
    {
        for (var i = 0; i < Marks; i++)
            Dashes[i].SceneObject.Active = !IsTaken(i, arrows);
    }

    internal static bool IsTaken(int mark, ReadOnlySpan<float> arrows)
    {
        foreach (var arrow in arrows)
            if (Math.Abs((mark * 360f / Marks) - arrow) < ArrowReach)
                return true;
        return false;
    }
}
