using Ostrel.Service.Core;
using Ostrel.Sky;
using Ostrel.Sky.Satellites;

namespace Ostrel.NoctovaPro;

/// <summary>Asks the server for its categories and for the brightest satellites, page by page, and begins with what it answered last time.</summary>
/// <remarks>Without a server a public list of elements takes its place. Without either the satellites of the catalogue stand alone.</remarks>
public class NxProSatelliteLoader : SatelliteLoader
{
    public const string BrightestCategoryIdentifier = "100-or-so-brightest";

    private readonly SatelliteElements _elements;
    private Pages _pages;

    /// <inheritdoc cref="SatelliteLoader" path="/param"/>
    public NxProSatelliteLoader(IBaseServiceStates? states) : base(states) => _elements = new(this, OnListRead);

    public Category BrightestCategory { get; } = new(BrightestCategoryIdentifier);

    public override void InitialLoad()
    {
        LoadCategories();
        CreateBrightestRequest(isLocal: true, cursor: null).Local();
        CreateBrightestRequest(isLocal: false, cursor: null).Post(saveToCache: true);
        _elements.Update();
    }

    public override void RequestElements() => _elements.Want();

    /// <param name="isLocal">The answer from the disk ends with its first page.</param>
    /// <param name="cursor">Where the last page ended.</param>
    public Request CreateBrightestRequest(bool isLocal, string? cursor) =>
        CreateRequest().CategorySatellites(BrightestCategoryIdentifier, cursor, (page, satellites) =>
    {
        // A failure must not empty what the disk has brought.
        if (satellites == null || (satellites.Count == 0 && string.IsNullOrEmpty(cursor)))
            return;
        MergeCategory(page, BrightestCategory, clean: string.IsNullOrEmpty(cursor));
        if (isLocal)
            return;
        if (string.IsNullOrEmpty(cursor))
            _pages = default;
        if (!BrightestCategory.IsLoaded && _pages.Turn(page.Cursor))
            Dispatcher.Add(() => CreateBrightestRequest(isLocal: false, page.Cursor).Post(saveToCache: true));
    });

    public void MergeCategory(Category source, Category destination, bool clean)
    {
        if (clean)
            destination.RemoveAll();
        MergeCategories(source, destination);
        OnCategoryUpdated(destination);
    }

    private void OnListRead(IReadOnlyList<Satellite> satellites)
    {
        if (satellites.Count == 0)
            return;
        if (States?.HasServer(RequestType.Main) == true)
        {
            // The server says which are the brightest, but all that are known may have new elements.
            OnCategoryUpdated(BrightestCategory);
            return;
        }

        var list = new Category(BrightestCategoryIdentifier, totalCount: satellites.Count);
        foreach (var satellite in satellites)
            list.AddOrReplace(satellite);
        MergeCategory(list, BrightestCategory, clean: true);
    }
}
