using System.Globalization;
using Ostrel.Sky;
using TychoNumber = Ostrel.Sky.Data.TychoNumber;

namespace Ostrel.NoctovaPro.Search;

/// <summary>Finds the stars of the whole catalogue by their numbers, ten at a time.</summary>
public sealed class StarsSearchSource : IExternalSearchSource
{
    private const int STARS_FIND_COUNT = 10;

    // Also how a text begins that means one of them.
    private static readonly string[] _columns = ["hr", "hd", "hip"];

    private readonly SearchItemCache _searchItemCache = ServiceInitializer.Instance<SearchItemCache>()!;
    private readonly SkyObjectsDataProvider? _catalogue = ServiceInitializer.Instance<SkyObjectsDataProvider>();
    private int _currentSkip;

    // Counts the texts: an answer for an earlier one comes too late.
    private int _text;

    public event ExternalSearchHandler? Found;

    public bool IsSearchEnded { get; private set; }
    public bool IsSearching { get; private set; }
    public string[] SearchWords { get; private set; } = [];

    public void StartSearching(string searchText)
    {
        var text = _text;
        Dispatcher.Add(() =>
        {
            if (text == _text)
                FindStars(searchText);
        });
    }

    public void StopSearching()
    {
        (IsSearching, IsSearchEnded, _currentSkip) = (false, false, 0);
        _text++;
    }

    /// <summary>The star whose whole number is written; null for none.</summary>
    public SkyObject? Whole(string number) => Read(number) is [var first, ..] && first.Convert() is var star && (TychoNumber.Read(number) != null
        || ((string[])[$"HR{star.HR}", $"HD{star.HD}", $"HIP{star.HIP}"]).Contains(PlainWords.Of(number).Replace(" ", ""), StringComparer.OrdinalIgnoreCase))
            ? star : null;

    private void FindStars(string searchText)
    {
        IsSearching = true;
        SearchWords = SearchEngine.Instance.Read(searchText).Words;
        var stars = Read(searchText);
        IsSearching = false;
        IsSearchEnded = stars.Count < STARS_FIND_COUNT;
        _currentSkip += STARS_FIND_COUNT;
        Found?.Invoke(this, _searchItemCache.GetOrCreateItems(stars.Select(static star => star.Convert())));
    }

    private IReadOnlyList<Ostrel.Sky.Data.Star> Read(string searchText)
    {
        // Most stars of this catalogue aren't in the database: only a whole number finds one.
        if (TychoNumber.Read(searchText) is { } tycho)
            return _currentSkip == 0 && _catalogue?.Get<Ostrel.Sky.Data.Star>((SkyObjectType.Star, tycho.Id)) is { } star ? [star] : [];
        var column = Array.Find(_columns, name => searchText.StartsWith(name, StringComparison.OrdinalIgnoreCase));
        var number = column == null ? searchText.Trim() : searchText.Replace(column, "", StringComparison.OrdinalIgnoreCase).Trim();
        return int.TryParse(number, NumberStyles.None, CultureInfo.InvariantCulture, out _)
            ? _catalogue?.GetStars(column == null ? _columns : [column], number, STARS_FIND_COUNT, _currentSkip) ?? [] : [];
    }
}
