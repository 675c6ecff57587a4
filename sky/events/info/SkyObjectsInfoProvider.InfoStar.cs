using System.Globalization;

namespace Ostrel.Sky;

public partial class SkyObjectsInfoProvider
{
    /// <summary>For all stars.</summary>
    public static StarCommentType StarComment { get; set; }

    // Read when the first star is asked for its constellation.
    private ConstellationBoundaryCollection? _borders;

    private Data.Constellation? ConstellationAround(Data.Star star)
    {
        if (_borders == null)
        {
            _borders = new ConstellationBoundaryCollection();
            _borders.Prepare(needPaths: false, needConstellationFromPoint: true);
        }
        return _borders.CalcConstellationFromPoint(new((float)star.Ra, (float)star.Dec)) is { } id
            ? Record<Data.Constellation>((SkyObjectType.Constellation, id))
            : null;
    }

    /// <summary>A star. Without a name of its own it is called by its letter or number in the constellation, or else by its number in a catalogue.</summary>
    private sealed class InfoStar(Data.Star star, SkyObjectsDataProvider objects, SkyObjectsInfoProvider provider) : InfoStaticObject(star), ICatalogued
    {
        public const string Tycho2CatalogueDesignation = "TYC", GaiaCatalogueDesignation = "GCNS";

        /// <summary>As they are searched for; the last two are written otherwise.</summary>
        public static readonly IReadOnlyList<string> CatalogShortNames = ["HR", "HD", "HIP", "Tyc", "Gaia"];

        private const string Genitive = "%{RT_GENITIVE}";

        // "α", "z2", "RR" and "V838", but not "Ran".
        private const int MostLetters = 2;
        private static readonly char[] _digits = [.. "0123456789"];

        private readonly int _hr = Number(star.Hr), _hip = Number(star.Hip), _hd = Number(star.Hd);
        private string? _constellationStarName, _constellationShortStarName;
        private Data.Constellation? _constellation;
        private bool _isDerived, _hasConstellation, _hasCompanion;
        private string[]? _catalogNames;
        private string? _otherCatalog;
        private StarCompanion? _companion;

        public override SkyObjectType Type => SkyObjectType.Star;

        public override string? Name
        {
            get
            {
                UpdateDerivedFields();
                return base.Name;
            }
        }

        public override string? Title
        {
            get
            {
                UpdateDerivedFields();
                return KnownTitle;
            }
        }

        public override string Comment => StarComment switch
        {
            StarCommentType.Distance => Line("DISTANCE_TAG_NAME", star.Distance is > 0 and var distance ? FormatUtils.FormatDistancePC(distance) : Unknown),
            StarCommentType.Radius => Line("RADIUS_TAG_NAME", star.Distance is > 0 and var distance
                ? $"{FormatUtils.FormatValue(SkyUtils.StarRadius((float)star.Magnitude, (float)star.Bv, (float)distance))}"
                    + $" x {Localization.Localize("name_Sun", Names)}"
                : Unknown),
            StarCommentType.Brightness => Line("VISUAL_MAGNITUDE_TAG_NAME", FormatUtils.FormatValue(star.Magnitude)),
            _ => OtherCatalog,
        };

        public string? CatalogName => CatalogNames is [var first, ..] ? first : null;
        public string[] CatalogNames => _catalogNames ??= [.. Designations().Select(static it => it.Catalog + " " + it.Number)];
        public string OtherCatalog => _otherCatalog ??= string.Join(", ", CatalogNames);

        public override string GetFiguresKind() => "star";
        public override string[] GetFactsIdentifiers() => ["Star"];

        public override string? GetValueForKey(string key, AstroDate date, SkyObject thisSkyObject, SkyObject sun, INavigator navigator) => key switch
        {
            "VISUAL_MAGNITUDE" => FormatUtils.FormatMagnitude(star.Magnitude),
            "ABSOLUTE_MAGNITUDE" =>
                star.Distance is > 0 and var distance ? FormatUtils.FormatValue(star.Magnitude + (5 * (Math.Log10(1 / distance) + 1))) : Unknown,
            "CONSTELLATION" => GetMainConstellation() is { Name: not null } constellation ? ConstellationName(constellation) : null,
            "DISTANCE_FROM_SUN" or "DISTANCE_FROM_SUN_IMP" => star.Distance is > 0 and var distance ? FormatDistance(distance) : Unknown,
            "OTHER_CATALOG" => ((ICatalogued)this).Unbroken,
            "COMPANION_SEPARATION" => Companion?.PlaceAt(date.Jd) is var (east, north) ? FormatUtils.DegreeToString(double.Hypot(east, north), false) : null,
            "COMPANION_MAGNITUDE" => MagnitudeBeside() is { } magnitude ? FormatUtils.FormatMagnitude(magnitude) : null,
            "SPECTRAL_CLASS" => star.SpectralType?.Replace("...", "", StringComparison.Ordinal),
            _ => base.GetValueForKey(key, date, thisSkyObject, sun, navigator),
        };

        private StarCompanion? Companion
        {
            get
            {
                if (!_hasCompanion)
                    (_companion, _hasCompanion) = (StarCompanion.Beside(Id), true);
                return _companion;
            }
        }

        // A letter is no tag: many stars have the same.
        protected override List<string> PrepareTags() => MakeTags(star.L10nTag, Tag("hr", _hr), Tag("hip", _hip), Tag("hd", _hd),
            string.IsNullOrEmpty(star.Tycho2) ? null : "tyc" + star.Tycho2);

        protected override List<string> PrepareSpecialNames() => [.. Designations().Select(static it => it.Catalog + it.Number)];
        protected override List<string> LocalizeTypes(bool useDefault) => TypeWords(useDefault, "OBJECT_STAR_PLURAL", "OBJECT_STAR");

        protected override void AddAlternativeNames(List<string> names)
        {
            if (string.IsNullOrEmpty(Title) || string.IsNullOrEmpty(_constellationStarName))
                return;
            AddStringToArray(Utils.LocalizeGreekAndSuperscript(_constellationStarName, useDefault: false), names);
            AddStringToArray(Utils.LocalizeGreekAndSuperscript(_constellationShortStarName!, useDefault: false), names);
            if (Localization.ActiveLanguage != Localization.DefaultLanguage)
            {
                AddStringToArray(Utils.LocalizeGreekAndSuperscript(_constellationShortStarName!, useDefault: true), names);
                var (sign, home) = ReadName();
                if (home != null && Localization.GetTranslations(Names, Localization.DefaultLanguage)?.TryGetValue($"name_{home}_star", out var latin) == true)
                    AddStringToArray(Utils.LocalizeGreekAndSuperscript($"{sign} {latin}", useDefault: true), names);
            }

            // People call both α1 and α2 Centauri by the letter alone.
            if (star.Name is [var letter, >= '1' and <= '9' and var number, ..] && !char.IsAsciiDigit(letter))
                AddStringToArray(Utils.LocalizeGreekAndSuperscript(_constellationStarName.Replace($"{letter}{number}", $"{letter}", StringComparison.Ordinal),
                    useDefault: false), names);
        }

        private static string Line(string key, string value) => $"{Localization.Localize(key, "infotags")}: {value}";
        private static int Number(string? text) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : 0;

        private static string? Tag(string catalog, int number) => number > 0 ? string.Create(CultureInfo.InvariantCulture, $"{catalog}{number}") : null;

        /// <summary>Of the companion, or of the star whose companion this one is.</summary>
        private double? MagnitudeBeside() => Companion switch
        {
            null => null,
            { OwnId: 0 } its => its.Magnitude,
            var its when its.OwnId == Id && its.StarMagnitude is { } alone => alone,
            var its => objects.Get<Data.Star>((SkyObjectType.Star, its.OwnId == Id ? its.StarId : its.OwnId))?.Magnitude,
        };

        private IEnumerable<(string Catalog, string Number)> Designations()
        {
            if (_hip >= 1)
                yield return ("HIP", _hip.ToString(CultureInfo.InvariantCulture));
            // The catalogue ends with 9110.
            if (_hr is >= 1 and <= 9999)
                yield return ("HR", _hr.ToString(CultureInfo.InvariantCulture));
            if (_hd >= 1)
                yield return ("HD", _hd.ToString(CultureInfo.InvariantCulture));
            if (!string.IsNullOrEmpty(star.Tycho2))
                yield return (Tycho2CatalogueDesignation, star.Tycho2);
            if (!string.IsNullOrEmpty(star.Gaia))
                yield return (GaiaCatalogueDesignation, star.Gaia);
        }

        /// <summary>
        /// One of the 88: no letter counts in other figures. The borders decide, since figures reach beyond
        /// them: a corner of Eridanus is π Ceti. Only without borders the figure does.
        /// </summary>
        private Data.Constellation? GetMainConstellation()
        {
            if (!_hasConstellation)
                (_constellation, _hasConstellation) = (provider.ConstellationAround(star) ?? FigureOf(star), true);
            return _constellation;
        }

        private Data.Constellation? FigureOf(Data.Star star)
        {
            Data.Constellation? only = null;
            foreach (var number in star.ConstellationIds ?? [])
                if (objects.Get<Data.Constellation>((SkyObjectType.Constellation, number)) is { ConstellationType: ConstellationType.Regular } record)
                {
                    if (only != null)
                        return null;
                    only = record;
                }
            return only;
        }

        private void UpdateDerivedFields()
        {
            if (_isDerived)
                return;
            _isDerived = true;

            var (letter, constellation) = ReadName();
            if (constellation != null)
            {
                var (template, place) = char.IsAsciiDigit(letter[0])
                    ? ("STAR_BAYER_NAME_NUMBER_TEMPLATE", "%{RT_NUMBER}")
                    : ("STAR_BAYER_NAME_LATTER_TEMPLATE", "%{RT_GREEK}");
                template = Localization.Localize(template, Names).Replace(place, letter, StringComparison.Ordinal);
                _constellationStarName = template.Replace(Genitive, Localization.Localize($"name_{constellation}_star", Names), StringComparison.Ordinal);
                _constellationShortStarName = template.Replace(Genitive, constellation, StringComparison.Ordinal);
            }

            if (LocalizeTitle(false) is { Length: > 0 } proper)
            {
                KnownTitle = proper;
                base.Name ??= CatalogName;
            }
            else if (_constellationStarName != null)
                KnownTitle = _constellationStarName;
            else if (letter.Length == 0 && !string.IsNullOrEmpty(star.Name))
                KnownTitle = star.Name;
            else
                base.Name = KnownTitle = CatalogName ?? star.Name;
        }

        /// <summary>The letter or number in a constellation; neither in a name of plain words, which servers give.</summary>
        private (string Letter, string? Constellation) ReadName()
        {
            // "ρ Aql" has come into the Dolphin and "10 UMa" into the Lynx. They keep the names that they had.
            if (star.Name?.Split(' ') is [var sign, var old] && $"name_{old}_star" is var key && Localization.Localize(key, Names) != key)
                return (sign, old);
            return !string.IsNullOrEmpty(star.Name) && star.Name.TrimEnd(_digits) is { Length: <= MostLetters }
                ? (star.Name, GetMainConstellation()?.Name is { Length: > 0 } home ? home : null) : ("", null);
        }
    }
}
