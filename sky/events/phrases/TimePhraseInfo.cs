using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>A phrase about times, and where its links lead.</summary>
/// <param name="text">Rich text; its links are numbered from 0.</param>
/// <param name="dates">The moment of each link.</param>
public readonly struct TimePhraseInfo(string text, SkyParams[] dates)
{
    public string Text { get; } = text;
    public SkyParams[] ParamByIndex { get; } = dates;
}
