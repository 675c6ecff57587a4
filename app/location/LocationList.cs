using Ostrel.Sky;

namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>All cities, or those in whose name, in any language, or country a word begins as was typed.</summary>
public sealed class LocationList : ReusedRowsList
{
    private const float Pending = 0.5f;

    private readonly List<int> _found = [];
    private ILocationProvider? _locationProvider;
    private IReadOnlyList<Location> _locations = [];

    // Are made on workers while the list comes in.
    private Task<CitySearch>? _search;
    private Task<ILookup<string?, Location>>? _namesakes;
    private Location? _selected;
    private string _prevText = "";

    /// <summary>After a search.</summary>
    public event Action<string>? TextChanged;

    /// <summary>Carries the city that the user has chosen, or none.</summary>
    public event Action<Location?>? LocationSelected;

    public EditText? EditText { get; set; }

    /// <summary>Height of a row in points.</summary>
    public float ItemSpace { get; set; } = 54;
    public Template? ListItemTemplate { get; set; }
    public Template? CheckMarkTemplate { get; set; }

    /// <summary>All cities from the first on, and none chosen.</summary>
    public void Begin()
    {
        OnTextChanged("");
        ResetContent();
        ScrollToItem(0, 0, false);
        ResetSelectedLocation();
    }

    public void ResetSelectedLocation()
    {
        _selected = null;
        LocationSelected?.Invoke(null);
    }

    public void OnTextChanged(string text)
    {
        if (text == _prevText)
            return;
        _prevText = text;
        if (_search == null)
            return;
        _search.GetAwaiter().GetResult().Find(text, _found);
        ResetContent();
        ScrollToItem(0, 0, false);
        TextChanged?.Invoke(text);
    }

    public override int ItemCount(int section) => _found.Count;
    public override float GetItemSpace(int section, int index) => ItemSpace;

    public override Control? CreateItem(int section, int index)
    {
        if (TakeRow() is not { } row)
            return null;
        var city = _locations[_found[index]];
        (row.Title, row.Comment) = (city.Name ?? "", Where(city));
        Mark(row, city);
        row.UpdateBottomSeparator(index == _found.Count - 1 ? SeparatorState.None : SeparatorState.Bordered);
        row.OnButtonClick = _ => OnItemClick(0, index);
        UIUtils.ChangeStyleRecursively(row.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        row.UpdateHeight(ItemSpace);
        return row;
    }

    /// <summary>The place in force is no new choice.</summary>
    public override void OnItemClick(int section, int index)
    {
        var city = _locations[_found[index]];
        _selected = city == _locationProvider?.CurrentLocation ? null : city;
        UpdateVisibleItems((row, place) => Mark((ListItem)row, _locations[_found[place.Index]]));
        LocationSelected?.Invoke(_selected);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _locationProvider = ServiceInitializer.Instance<ISkyCore>()?.LocationProvider;
        _locations = _locationProvider?.Locations(Localization.ActiveLanguage) ?? [];
        if (_locations.Count > 0)
            (_search, _namesakes) = (Task.Run(() => new CitySearch(_locations)), Task.Run(() => _locations.ToLookup(static city => city.Name)));
        _found.AddRange(Enumerable.Range(0, _locations.Count));
        EditText?.OnTextChanged = (_, text) => OnTextChanged(text);
        EditText?.Autocorrection = Ostrel.EditText.TextAutocorrectionType.No;
    }

    protected override ListItem? MakeRow()
    {
        if (ListItemTemplate?.Create(SceneObject).Get<ListItem>() is not { } row)
            return null;
        row.Right = CheckMarkTemplate?.Create(row.SceneObject).Get<Control>();
        return row;
    }

    /// <summary>The country; before it the region, or behind it the place, where a country has several cities of one name.</summary>
    private string Where(Location city)
    {
        var (country, region) = (CitySearch.CountryName(city.Country), CitySearch.RegionName(city));
        var (isAlone, isAloneInRegion) = (true, region != null);

        // To go through all cities for each row would hold up the picture.
        foreach (var other in _namesakes is { IsCompletedSuccessfully: true } known ? known.Result[city.Name] : _locations)
            if (other.Name == city.Name && other.Country == city.Country && other != city)
                (isAlone, isAloneInRegion) = (false, isAloneInRegion && other.Region != city.Region);
        return string.Join(FormatUtils.PartSeparator, (string[])(isAlone ? [country] : region == null ? [country, city.ToString(false)]
            : isAloneInRegion ? [region, country] : [region, country, city.ToString(false)]));
    }

    private void Mark(ListItem row, Location city)
    {
        var isInForce = city == _locationProvider?.CurrentLocation;
        row.Right?.SceneObject.Active = isInForce || city == _selected;
        row.Right?.Alpha = isInForce ? 1 : Pending;
    }
}
