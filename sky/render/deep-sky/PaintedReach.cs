using System.Globalization;

namespace Ostrel.Sky;

/// <summary>How far the picture of a deep-sky object can be seen, which is seldom as far as the catalogue has it.</summary>
/// <param name="shares">Of its mean radius, in equal steps from north over east.</param>
internal sealed class PaintedReach(float[] shares)
{
    private static readonly Dictionary<string, PaintedReach> _all = Read();

    /// <summary>Null for what isn't painted.</summary>
    /// <param name="mainTag">Of the object.</param>
    public static PaintedReach? Of(string? mainTag) => _all.GetValueOrDefault(mainTag?.Replace(" ", "", StringComparison.Ordinal) ?? "");

    /// <param name="angle">Radians from north over east.</param>
    public float At(float angle)
    {
        var at = angle / MathF.Tau * shares.Length;
        var before = MathF.Floor(at);
        return float.Lerp(Step((int)before), Step((int)before + 1), at - before);

        float Step(int step) => shares[((step % shares.Length) + shares.Length) % shares.Length];
    }

    private static Dictionary<string, PaintedReach> Read() => (Resources.Load<string>("Data/DeepSkyReach") ?? "")
        .Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(static line => line.Split(' '))
        .ToDictionary(static parts => parts[0],
            static parts => new PaintedReach([.. parts[1..].Select(static it => float.Parse(it, CultureInfo.InvariantCulture))]));
}
