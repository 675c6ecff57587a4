using Ostrel.Service.Core;
using Ostrel.Sky;
using Ostrel.Sky.Satellites;

namespace Ostrel.NoctovaPro;

/// <summary>Asks the server for its categories and for the brightest satellites, page by page, and begins with what it answered last time.</summary>
/// <remarks>Without an answer the satellites of the catalogue stand alone.</remarks>
/// <inheritdoc cref="SatelliteLoader" path="/param"/>
public class NxProSatelliteLoader(IBaseServiceStates? states) : SatelliteLoader(states)
{
    public const string BrightestCategoryIdentifier = "100-or-so-brightest";

    public Category BrightestCategory { get; } = new(BrightestCategoryIdentifier);

    public override void InitialLoad()
    {
        CreateInitialRequest().Local();
        CreateInitialRequest().Post(saveToCache: true);
        CreateBrightestRequest(isLocal: true, cursor: null).Local();
        CreateBrightestRequest(isLocal: false, cursor: null).Post(saveToCache: true);
    }

    public Request CreateInitialRequest() => CreateRequest().Categories(OnCategoriesLoaded);

    /// <param name="isLocal">The answer from the disk ends with its first page.</param>
    /// <param name="cursor">Where the last page ended.</param>
    public Request CreateBrightestRequest(bool isLocal, string? cursor) =>
        CreateRequest().CategorySatellites(BrightestCategoryIdentifier, cursor, (page, satellites) =>
    {
        // A failure must not empty what the disk has brought.
        if (satellites is not { Count: > 0 })
            return;
        MergeCategory(page, BrightestCategory, clean: string.IsNullOrEmpty(cursor));
        // A cursor that stays where it is would be asked for ever.
        if (!isLocal && !BrightestCategory.IsLoaded && page.Cursor is { Length: > 0 } next && next != cursor)
            Dispatcher.Add(() => CreateBrightestRequest(isLocal: false, next).Post(saveToCache: true));
    });

    public void MergeCategory(Category source, Category destination, bool clean)
    {
        if (clean)
            destination.RemoveAll();
        MergeCategories(source, destination);
        OnCategoryUpdated(destination);
    }

    /// <summary>For tests.</summary>
    protected virtual Request CreateRequest() => new(States, ParentObject);
}
