using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>An object of the sky as the search knows it.</summary>
public sealed class ObjectSearchItem : SearchItem
{
    private readonly ISkyObjectsInfoProvider _infoProvider;
    private int? _priority;
    private bool? _isWellKnown;
    private string? _name, _displayName, _comment;

    public ObjectSearchItem(SkyObject skyObject, ISkyObjectsInfoProvider infoProvider, bool isAccessible, bool isSelectable, bool isSearchable)
    {
        (SkyObject, _infoProvider) = (skyObject, infoProvider);
        (this.IsAccessible, this.IsSelectable, this.IsSearchable) = (isAccessible, isSelectable, isSearchable);
    }

    public SkyObject SkyObject { get; set; }

    /// <summary>How well known the object is.</summary>
    public override int Priority
    {
        get => _priority ??= Fame.Of(SkyObject, SearchWords.OfObject(Tag).Any());
        set { }
    }

    /// <summary>Hardly anybody who writes "telescope" means the constellation.</summary>
    public override bool IsWellKnown => _isWellKnown ??= Priority >= Fame.WellKnown
        && !(SkyObject is Constellation && (_infoProvider.GetAlternativeNames(SkyObject) ?? []).Append(DisplayName!).Any(SearchWords.IsKind));

    public override bool IsThoughtOfFirst => Priority >= Fame.Planet;

    public override string? Name
    {
        get => _name ??= _infoProvider.GetName(SkyObject);
        set => _name = value;
    }

    public override string? DisplayName
    {
        get => _displayName ??= SkyObject is Satellite ? _infoProvider.GetShortTitle(SkyObject) : _infoProvider.GetTitle(SkyObject);
        set
        {
            _displayName = value;
            AddSearchString(value, SearchWordPriority.NameOfObject, true);
        }
    }

    public override string? Comment
    {
        get => _comment ??= _infoProvider.GetComment(SkyObject);
        set => _comment = value;
    }

    public override Texture? ItemImage
    {
        get => base.ItemImage ??= ServiceInitializer.Instance<ISkyObjectIconLoader>()?.Icon(SkyObject);
        set => base.ItemImage = value;
    }

    // Europa is a moon and an asteroid: each has words of its own.
    private string? Tag => _infoProvider.GetTextTags(SkyObject) is [var tag, ..] ? tag : null;

    public override void Initialize() => Initialize(ServiceInitializer.Instance<IObjects>());

    /// <param name="objects">Names what belongs to the object.</param>
    public void Initialize(IObjects? objects) => Refill(() =>
    {
        // Showers are called by the stars that they come from: "alpha capr" is the star.
        var title = SkyObject is Meteor || IsPlaceOfStar(DisplayName) ? SearchWordPriority.AlternativeNameOfObject : SearchWordPriority.NameOfObject;
        AddSearchString(DisplayName, title, true);
        AddSearchString(_infoProvider.GetTitle(SkyObject), title, true);
        if (SkyObject is not Star)
            AddSearchString(_infoProvider.GetShortTitle(SkyObject), title, true);
        AddAll(_infoProvider.GetAlternativeNames(SkyObject), SearchWordPriority.AlternativeNameOfObject);
        AddAll(SearchWords.OfObject(Tag), SearchWordPriority.AlternativeNameOfObject);
        if (SkyObject is Star)
        {
            AddAll(_infoProvider.GetAlternativeNames(SkyObject)?.SelectMany(StarLetters.Written), SearchWordPriority.AlternativeNameOfObject, subwords: false);
            AddSearchString(StarLetters.NumberOf(SkyObject.Id), SearchWordPriority.AlternativeNameOfObject, false);
        }

        // "4 Vesta": such numbers aren't part of the name.
        if (SkyObject.Type is SkyObjectType.Asteroid or SkyObjectType.Dwarf)
            AddSearchString($"{SkyObject.Id} {DisplayName}", SearchWordPriority.AlternativeNameOfObject, false);
        AddAll(_infoProvider.GetSpecialNames(SkyObject), SearchWordPriority.AlternativeNameOfObject, subwords: false);

        // Whoever asks for stars wants those of the night.
        if (SkyObject is not PlanetSolarObject { Id: BodyId.Sun })
            AddAll([.. _infoProvider.GetLocalizedTypes(SkyObject) ?? [], .. _infoProvider.GetEnglishTypes(SkyObject) ?? [],
                .. SearchWords.OfKind(SkyObject, Tag)], SearchWordPriority.TypeOfObject);
        if (objects == null)
            return;
        IEnumerable<SkyObject> planet = SkyObject is PlanetSolarObject { IsMoon: true } moon && moon.Parent(TimeUtils.GetNowJD()) is { } its ? [its] : [];

        // Whoever asks which planet is beside the Moon stands on the Earth.
        foreach (var related in SkyObject is PlanetSolarObject { Id: BodyId.Earth } ? [] : SkyObject.ConnectedTo(objects).Concat(planet))
        {
            AddSearchString(_infoProvider.GetTitle(related), SearchWordPriority.RelatedObject, false);
            AddSearchString(_infoProvider.GetEnglishTitle(related), SearchWordPriority.RelatedObject, false);
        }
    });

    /// <summary>The next <see cref="Initialize()"/> fills the texts anew; until then the old ones answer.</summary>
    /// <param name="skyObjectReplace">The object as it now is.</param>
    public void Reset(SkyObject? skyObjectReplace = null)
    {
        Initialized = false;
        _priority = null;
        _isWellKnown = null;
        _name = null;
        _displayName = null;
        _comment = null;
        base.ItemImage = null;
        if (skyObjectReplace != null)
            SkyObject = skyObjectReplace;
    }

    public override bool Equals(object? obj) => obj is ObjectSearchItem other && other.SkyObject.IsEqualTo(SkyObject);
    public override int GetHashCode() => (SkyObject.Id * 31) + (int)SkyObject.Type;

    /// <summary>East Asia writes the constellation first: who asks for "オリオン座" doesn't mean "オリオン座η星" before its brightest stars.</summary>
    private bool IsPlaceOfStar(string? title) => SkyObject is Star && title is [var first, ..] && PlainWords.IsUnparted(first)
        && title.Any(static sign => char.IsAsciiLetterOrDigit(sign) || sign is >= 'α' and <= 'ω');

    private void AddAll(IEnumerable<string>? texts, SearchWordPriority priority, bool subwords = true)
    {
        foreach (var text in texts ?? [])
            AddSearchString(text, priority, subwords);
    }
}
