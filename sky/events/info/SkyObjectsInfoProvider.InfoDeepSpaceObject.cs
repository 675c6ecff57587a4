/*
 * Describes deep-sky objects: their titles, catalogue designations, kinds, sizes and search words.
 * Designations walks the _catalogs table in order and feeds CatalogNames, the special names and,
 * through CatalogName, the last fallback of the title, so the order of that table decides which
 * designation comes first. DeepSpaceType is folded into a coarser GlobalObjectType, which helps to
 * choose the type words. Those words are kept in a dictionary on the provider and shared by
 * objects of the same type, while the other texts are kept in each object.
 */
using System.Globalization;

namespace Ostrel.Sky;

public partial class SkyObjectsInfoProvider
{
    // Thousands of galaxies share them. Of the language of the other texts.
    private readonly Dictionary<(DeepSpaceType Type, bool UseDefault), List<string>> _deepSpaceTypes = [];

    /// <summary>A galaxy, cluster, nebula or other deep-sky object.</summary>
    private sealed class InfoDeepSpaceObject(Data.DeepSpace deepSpace, SkyObjectsInfoProvider provider) : InfoStaticObject(deepSpace), ICatalogued
    {
        /// <summary>
        /// Magnitudes from this value upwards count as not known and are shown as a dash.
        /// </summary>
        private const double NoMagnitude = 99;

        // In the order in which designations are written.
        private static readonly (string Catalog, Func<DeepSpaceCatalogCollection, int?>? Number, Func<DeepSpaceCatalogCollection, string?>? Text)[] _catalogs =
        [
            ("M", static it => it.M, null), ("NGC", static it => it.NGC, null), ("IC", static it => it.IC, null), ("C", static it => it.C, null),
            ("B", static it => it.B, null), ("Sh2", static it => it.Sh2, null), ("VdB", static it => it.VdB, null), ("RCW", static it => it.RCW, null),
            ("LDN", static it => it.LDN, null), ("LBN", static it => it.LBN, null), ("Cr", static it => it.Cr, null), ("Mel", static it => it.Mel, null),
            ("PGC", static it => it.PGC, null), ("UGC", static it => it.UGC, null), ("Ced", null, static it => it.Ced), ("Arp", static it => it.Arp, null),
            ("VV", static it => it.VV, null), ("PK", null, static it => it.PK), ("PN", null, static it => it.PN), ("SNR", null, static it => it.SNR),
            ("ACO", null, static it => it.ACO), ("HCG", null, static it => it.HCG), ("ESO", null, static it => it.ESO), ("VdBH", null, static it => it.VdBH),
            ("DWB", static it => it.DWB, null), ("Tr", static it => it.Tr, null), ("St", static it => it.St, null), ("Ru", static it => it.Ru, null),
            ("VdBHa", static it => it.VdBHa, null),
        ];

        /// <summary>
        /// Static initializers run in the order in which they are written, so this has to stay
        /// below _catalogs; above it the table would still be null and the type would fail to load.
        /// </summary>
        public static readonly IReadOnlyList<string> CatalogShortNames = [.. _catalogs.Select(static it => it.Catalog)];

        private string? _typeName, _otherCatalog;
        private string[]? _catalogNames;

        public override SkyObjectType Type => SkyObjectType.DeepSpace;
        /// <summary>
        /// Replaces the inherited last resort, which is made of type and id, with the first
        /// catalogue designation. It can therefore be null, for an object without text, name or
        /// designation.
        /// </summary>
        public override string? Title => KnownTitle ??= LocalizeTitle(false) is { Length: > 0 } text ? text : !string.IsNullOrEmpty(Name) ? Name : CatalogName;
        public override string Comment => TypeName;
        /// <summary>
        /// The name of the enum member is part of the text's tag, so renaming a member of
        /// DeepSpaceType loses its text.
        /// </summary>
        public string TypeNameTag => "name_dso_type_" + deepSpace.DeepSpaceType;
        public string TypeName => _typeName ??= Localization.Localize(TypeNameTag, Names);
        public string? CatalogName => CatalogNames is [var first, ..] ? first : null;
        /// <summary>
        /// Messier numbers are written without a space and the others with one: an object with M 31
        /// and NGC 224 gives "M31" and "NGC 224", and CatalogName is then "M31".
        /// </summary>
        public string[] CatalogNames =>
            _catalogNames ??= [.. Designations().Select(static it => it.Catalog == "M" ? it.Catalog + it.Number : it.Catalog + " " + it.Number)];
        public string OtherCatalog => _otherCatalog ??= string.Join(", ", CatalogNames);

        /// <summary>
        /// The nebula arm takes a range, so it depends on the numeric order of DeepSpaceType: a
        /// member inserted between Nebula and EmissionNebula becomes a nebula here without further
        /// notice. What no arm names is Other.
        /// </summary>
        public DeepSpaceObject.GlobalType GlobalObjectType => deepSpace.DeepSpaceType switch
        {
            DeepSpaceType.Galaxy or DeepSpaceType.ActiveGalaxy or DeepSpaceType.RadioGalaxy or DeepSpaceType.InteractingGalaxy or DeepSpaceType.PartOfGalaxy =>
                DeepSpaceObject.GlobalType.Galaxy,
            DeepSpaceType.StarCluster or DeepSpaceType.OpenStarCluster or DeepSpaceType.GlobularStarCluster => DeepSpaceObject.GlobalType.Cluster,
            >= DeepSpaceType.Nebula and <= DeepSpaceType.EmissionNebula or DeepSpaceType.PossiblePlanetaryNebula or DeepSpaceType.ProtoplanetaryNebula =>
                DeepSpaceObject.GlobalType.Nebula,
            _ => DeepSpaceObject.GlobalType.Other,
        };

        public override string GetFiguresKind() => "dso";

        // The number stands for a kind that no catalogue of ours gives.
        public override string[] GetFactsIdentifiers() => [.. Tags, "Mtype0"];

        /// <summary>
        /// A missing magnitude or dimension gives a dash, but a missing or zero distance gives
        /// null. The cast to ICatalogued is needed because Unbroken is reached through the
        /// interface and is not declared by this class.
        /// </summary>
        public override string? GetValueForKey(string key, AstroDate date, SkyObject thisSkyObject, SkyObject sun, INavigator navigator) => key switch
        {
            "VISUAL_MAGNITUDE" => deepSpace.Magnitude < NoMagnitude ? FormatUtils.FormatMagnitude(deepSpace.Magnitude) : Unknown,
            "CONSTELLATION" => FormatConstellation(deepSpace.ConstellationId, provider._objectsDataProvider),
            "DISTANCE_FROM_SUN" or "DISTANCE_FROM_SUN_IMP" => deepSpace.Distance is > 0 and var distance ? FormatDistance(distance) : null,
            "DSO_TYPE" => TypeName,
            "DIMENSION" => FormatDimension(),
            "OTHER_CATALOG" => ((ICatalogued)this).Unbroken,
            _ => base.GetValueForKey(key, date, thisSkyObject, sun, navigator),
        };

        /// <summary>
        /// The order matters, since the first tag that is present becomes MainTag. MakeTags leaves
        /// out the numbers and names that are missing.
        /// </summary>
        protected override List<string> PrepareTags() =>
            MakeTags(deepSpace.L10nTag, Tag("M", deepSpace.Catalogs.M), Tag("NGC", deepSpace.Catalogs.NGC), FixTag(deepSpace.Name));

        /// <summary>
        /// Designations are joined here without a space, "NGC224", unlike those in CatalogNames.
        /// The name steps in only when no catalogue has the object, and without a name the list is
        /// empty.
        /// </summary>
        protected override List<string> PrepareSpecialNames()
        {
            var names = Designations().Select(static it => it.Catalog + it.Number).ToList();
            return names.Count == 0 && !string.IsNullOrEmpty(Name) ? [Name] : names;
        }

        protected override void AddAlternativeNames(List<string> names) => AddSplitStringToArray(Localize("syn_", Names), names);

        /// <summary>
        /// The list that is returned is the one in the provider's dictionary, held by other objects
        /// of the same type too. Adding to it or removing from it afterwards would change the words
        /// of them all.
        /// </summary>
        protected override List<string> LocalizeTypes(bool useDefault)
        {
            if (provider._deepSpaceTypes.TryGetValue((deepSpace.DeepSpaceType, useDefault), out var words))
                return words;
            words = TypeWords(useDefault, "OBJECT_DEEPSPACE_PLURAL", "OBJECT_DEEPSPACE", "OBJECT_DEEPSPACE_ALT_PLURAL", "OBJECT_DEEPSPACE_ALT");
            // The object's exact type goes in after the general words; it is dropped if a word in
            // the list already begins with it, and it replaces a word that it extends.
            AddStringToArray(Localization.Localize(TypeNameTag, useDefault, Names), words);
            // People call them so, and so do the names of the Carina and the Crab Nebula.
            var isNebula = GlobalObjectType == DeepSpaceObject.GlobalType.Nebula
                || deepSpace.DeepSpaceType is DeepSpaceType.HIIRegion or DeepSpaceType.SupernovaRemnant;
            // The isNebula arm has to come first: it also takes HII regions and supernova
            // remnants, whatever GlobalObjectType says of them. For the remaining kinds the empty
            // list adds nothing.
            AddTypeWords(words, useDefault, GlobalObjectType switch
            {
                _ when isNebula => ["OBJECT_NEBULA_PLURAL", "OBJECT_NEBULA", "OBJECT_NEBULA_ALT_PLURAL"],
                DeepSpaceObject.GlobalType.Galaxy => ["OBJECT_GALAXY_PLURAL", "OBJECT_GALAXY"],
                DeepSpaceObject.GlobalType.Cluster => ["OBJECT_CLUSTER_PLURAL", "OBJECT_CLUSTER"],
                _ => [],
            });
            // Add throws on a key that is already there; this line is reached only after
            // TryGetValue has found none. It comes last so that only a finished list is stored.
            provider._deepSpaceTypes.Add((deepSpace.DeepSpaceType, useDefault), words);
            return words;
        }

        /// <summary>
        /// Gives for example "NGC224" for 224, and null without a number, which MakeTags then
        /// leaves out.
        /// </summary>
        private static string? Tag(string catalog, int? number) =>
            number is { } value ? string.Create(CultureInfo.InvariantCulture, $"{catalog}{value}") : null;

        /// <summary>
        /// Each row of the table has either a Number or a Text reader and null for the other; the
        /// null-forgiving call relies on that, so a new row must fill exactly one. Missing numbers
        /// and empty texts are skipped. The sequence is lazy and reads the record anew each time it
        /// is enumerated.
        /// </summary>
        private IEnumerable<(string Catalog, string Number)> Designations()
        {
            foreach (var (catalog, number, text) in _catalogs)
                if ((number != null
                    ? number(deepSpace.Catalogs)?.ToString(CultureInfo.InvariantCulture)
                    : text!(deepSpace.Catalogs)) is { Length: > 0 } designation)
                    yield return (catalog, designation);
        }

        private string FormatDimension()
        {
            // Sizes are recorded in sixtieths of a degree, while the formatter takes degrees: 120
            // by 60 becomes 2 by 1. A missing size counts as 0.
            var (major, minor) = ((deepSpace.MajorSize ?? 0) / 60, (deepSpace.MinorSize ?? 0) / 60);
            // Without a major size a dash is given, even if a minor one is recorded.
            if (major == 0)
                return Unknown;
            var text = FormatUtils.DegreeToStringShort(major, false, false);
            // One figure is enough for a round object or when the minor size is missing.
            return minor == 0 || minor == major ? text : text + " x " + FormatUtils.DegreeToStringShort(minor, false, false);
        }
    }
}
