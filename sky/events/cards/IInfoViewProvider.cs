using Ostrel.Markdown;

namespace Ostrel.Sky;

/// <summary>What every info card shows, be it of an object, an event or an article.</summary>
public interface IInfoViewProvider
{
    string Title { get; }
    string Comment { get; }

    /// <summary>Address of an encyclopaedia's page; null when there is none.</summary>
    string? WikiLink { get; }
    IBlock[]? Description { get; }

    /// <summary>How to find and watch it.</summary>
    IBlock[]? Hints { get; }
    ISkyObjectsInfoProvider SkyObjectsInfoProvider { get; }
}
