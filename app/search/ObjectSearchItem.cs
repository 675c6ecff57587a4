using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>An object of the sky as the search knows it.</summary>
public sealed class ObjectSearchItem : SearchItem
{
    private static readonly Dictionary<SkyObjectType, int> _skyObjectTypesPriority = new()
    {
        [SkyObjectType.Planet] = 10,
        [SkyObjectType.Dwarf] = 9,
        [SkyObjectType.Comet] = 8,
        [SkyObjectType.Asteroid] = 7,
        [SkyObjectType.Constellation] = 6,
        [SkyObjectType.SatelliteGroup] = 6,
        [SkyObjectType.Satellite] = 5,
        [SkyObjectType.Mission] = 4,
        [SkyObjectType.MeteorShower] = 3,
        [SkyObjectType.Star] = 2,
    };

    // Of those that are planets by their kind.
    private static readonly Dictionary<string, int> _skyObjectTagPriority = new()
    {
        ["Sun"] = 20,
        ["Mercury"] = 19,
        ["Venus"] = 18,
        ["Earth"] = 17,
        ["Mars"] = 16,
        ["Jupiter"] = 15,
        ["Saturn"] = 14,
        ["Uranus"] = 13,
        ["Neptune"] = 12,
        ["Moon"] = 11,
    };

    private readonly ISkyObjectsInfoProvider _infoProvider;
    private int? _priority;
    private string? _name, _displayName, _comment;
    private string[]? _sought;

    public ObjectSearchItem(SkyObject skyObject, ISkyObjectsInfoProvider infoProvider, bool isAccessible, bool isSelectable, bool isSearchable)
    {
        (SkyObject, _infoProvider) = (skyObject, infoProvider);
        (this.isAccessible, this.isSelectable, this.isSearchable) = (isAccessible, isSelectable, isSearchable);
    }

    public SkyObject SkyObject { get; set; }

    /// <summary>Follows from the object.</summary>
    public override int Priority
    {
        get => _priority ??= SkyObject.type == SkyObjectType.Planet && _skyObjectTagPriority.TryGetValue(_infoProvider.GetMainTag(SkyObject) ?? "", out var own)
            ? own : _skyObjectTypesPriority.GetValueOrDefault(SkyObject.type);
        set { }
    }

    public override string? name
    {
        get => _name ??= _infoProvider.GetName(SkyObject);
        set => _name = value;
    }

    public override string? displayName
    {
        get => _displayName ??= SkyObject is Satellite ? _infoProvider.GetShortTitle(SkyObject) : _infoProvider.GetTitle(SkyObject);
        set
        {
            _displayName = value;
            AddSearchString(value, SearchWordPriority.NameOfObject, true);
        }
    }

    public override string? comment
    {
        get => _comment ??= _infoProvider.GetComment(SkyObject);
        set => _comment = value;
    }

    public override Texture? itemImage
    {
        get => base.itemImage ??= ServiceInitializer.Instance<ISkyObjectIconLoader>()?.Icon(SkyObject);
        set => base.itemImage = value;
    }

    public override void Initialize() => Initialize(ServiceInitializer.Instance<IObjects>());

    /// <param name="objects">Names what belongs to the object.</param>
    public void Initialize(IObjects? objects) => Refill(() =>
    {
        AddSearchString(displayName, SearchWordPriority.NameOfObject, true);
        AddSearchString(_infoProvider.GetTitle(SkyObject), SearchWordPriority.NameOfObject, true);
        if (SkyObject is not Star)
            AddSearchString(_infoProvider.GetShortTitle(SkyObject), SearchWordPriority.NameOfObject, true);
        AddAll(_infoProvider.GetAlternativeNames(SkyObject), SearchWordPriority.AlternativeNameOfObject);

        // Where the Sun has another name, "sun" would else be found as "Sunrise".
        string[] sought = [.. WordsOfBeginners(null), .. WordsOfBeginners(Localization.DefaultLanguage)
            .Where(word => !word.StartsWith(_infoProvider.GetEnglishTitle(SkyObject) ?? word, StringComparison.OrdinalIgnoreCase))];
        AddAll(sought, SearchWordPriority.AlternativeNameOfObject);
        // A star may bear the beginning of such an English name, and that stands before what only some languages call so.
        if (SkyObject.type is SkyObjectType.Planet or SkyObjectType.Constellation && _infoProvider.GetEnglishTitle(SkyObject) is { Length: > 0 } english)
            sought = [.. sought, english];
        _sought = sought.Length == 0 ? null : Array.ConvertAll(sought, Plain);

        // "4 Vesta": such numbers aren't part of the name.
        if (SkyObject.type is SkyObjectType.Asteroid or SkyObjectType.Dwarf)
            AddSearchString($"{SkyObject.id} {displayName}", SearchWordPriority.AlternativeNameOfObject, false);
        AddAll(_infoProvider.GetSpecialNames(SkyObject), SearchWordPriority.AlternativeNameOfObject, subwords: false);
        AddAll(_infoProvider.GetLocalizedTypes(SkyObject), SearchWordPriority.TypeOfObject);
        // What is found is shown: of two words run together, as "DeepSpace", nobody would know what they mean. The kinds below have them as people write them.
        if (SkyObject.type is not (SkyObjectType.None or SkyObjectType.Planet or SkyObjectType.DeepSpace or SkyObjectType.MeteorShower
            or SkyObjectType.SatelliteGroup))
            AddSearchString(SkyObject.type.ToString(), SearchWordPriority.TypeOfObject, true);
        AddAll(_infoProvider.GetEnglishTypes(SkyObject), SearchWordPriority.TypeOfObject);
        if (objects == null)
            return;
        foreach (var related in SkyObject.ConnectedTo(objects))
        {
            AddSearchString(_infoProvider.GetTitle(related), SearchWordPriority.RelatedObject, true);
            AddSearchString(_infoProvider.GetEnglishTitle(related), SearchWordPriority.RelatedObject, true);
        }
    });

    /// <summary>The next <see cref="Initialize()"/> fills the texts anew; until then the old ones answer.</summary>
    /// <param name="skyObjectReplace">The object as it now is.</param>
    public void Reset(SkyObject? skyObjectReplace = null)
    {
        (Initialized, _priority, _name, _displayName, _comment, base.itemImage) = (false, null, null, null, null, null);
        if (skyObjectReplace != null)
            SkyObject = skyObjectReplace;
    }

    /// <summary>Whether beginners mean just this object by a text.</summary>
    /// <param name="text">As <see cref="Plain"/> writes it.</param>
    public bool IsMeantBy(string text) => _sought != null && Array.IndexOf(_sought, text) >= 0;

    /// <summary>Whether a text is one of its names, and not just the beginning of one.</summary>
    /// <param name="text">As <see cref="Plain"/> writes it.</param>
    public bool IsCalled(string text)
    {
        foreach (var its in searchTexts ?? [])
            if (its.priority > (int)SearchWordPriority.AlternativeNameOfObject)
                break;
            else if (its.orderedPriority % MaxWordOrder == 1 && its.text == text)
                return true;
        return false;
    }

    /// <summary>Whether it is a nebula, galaxy or cluster whose kind is meant.</summary>
    public bool IsDeepSkyKind(Func<string, bool> isMeant) => SkyObject is DeepSpaceObject
        && ((_infoProvider.GetLocalizedTypes(SkyObject)?.Any(isMeant) ?? false) || (_infoProvider.GetEnglishTypes(SkyObject)?.Any(isMeant) ?? false));

    /// <summary>Whether a text is the word for a kind, perhaps with another ending: "nebula", "nebulae".</summary>
    /// <param name="kind">As people read it.</param>
    /// <param name="text">As <see cref="Plain"/> writes it.</param>
    public static bool IsWordFor(string kind, string text)
    {
        const int ShortestWithEnding = 5;
        return Plain(kind) is var plain && plain.Length - text.Length < text.Length / 2
            && plain.AsSpan().CommonPrefixLength(text) >= text.Length - (text.Length < ShortestWithEnding ? 0 : 1);
    }

    /// <summary>A text as it is compared: small letters without accents, one blank between words.</summary>
    public static string Plain(string text) => SearchEngine.PlainString(SearchEngine.PrepareString(text, soft: true).Trim(' '));

    public override bool Equals(object? obj) => obj is ObjectSearchItem other && other.SkyObject.IsEqualTo(SkyObject);
    public override int GetHashCode() => (SkyObject.id * 31) + (int)SkyObject.type;

    /// <summary>"Evening star", "space station": no names, but what people look for.</summary>
    private string[] WordsOfBeginners(string? language)
    {
        var key = "sought_" + _infoProvider.GetMainTag(SkyObject);
        return Localization.Localize(key, "name", language) is { Length: > 0 } text && text != key ? text.Split(',') : [];
    }

    private void AddAll(IReadOnlyList<string>? texts, SearchWordPriority priority, bool subwords = true)
    {
        foreach (var text in texts ?? [])
            AddSearchString(text, priority, subwords);
    }
}
