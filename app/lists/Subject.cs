using Ostrel.Markdown;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>What a list is about: its name, and what belongs to it.</summary>
internal sealed class Subject(string title, ISkyObjectsInfoProvider names, Func<SkyObject[]> objects) : IInfoViewProvider
{
    public string Title { get; } = title;
    public string Comment => "";
    public string? WikiLink => null;
    public IBlock[]? Description => null;
    public IBlock[]? Hints => null;
    public ISkyObjectsInfoProvider SkyObjectsInfoProvider { get; } = names;
    public SkyObject[] Objects => objects();
}
