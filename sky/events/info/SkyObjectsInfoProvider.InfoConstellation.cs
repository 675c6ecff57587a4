/*
 * Supplies the names, type words and values shown for figures between stars. One record class
 * serves both constellations and asterisms, and IsAsterism decides which words, figures kind and
 * keys apply. GetValueForKey answers the few keys that this kind computes itself and leaves the
 * rest to the base class. Texts are looked up by tag when first asked for and then kept.
 */
using System.Globalization;

namespace Ostrel.Sky;

public partial class SkyObjectsInfoProvider
{
    /// <summary>A constellation or another figure between stars.</summary>
    private sealed class InfoConstellation(Data.Constellation constellation) : InfoStaticObject(constellation)
    {
        private string? _comment;
        private bool _hasComment;

        public override SkyObjectType Type => SkyObjectType.Constellation;

        public override string? Comment
        {
            get
            {
                // The flag is needed because null is a valid answer: a test for null alone would
                // repeat the lookup at each read for figures without synonyms.
                if (!_hasComment)
                    (_comment, _hasComment) = (Localize("syn_", Names) is { Length: > 0 } text ? text : null, true);
                return _comment;
            }
        }

        private bool IsAsterism => constellation.ConstellationType == ConstellationType.Asterism;

        public override string GetFiguresKind() => IsAsterism ? "asterism" : "constellation";
        public override string[] GetFactsIdentifiers() => [.. Tags];

        /// <summary>
        /// The guard covers all four ASTERISM keys, so for a true constellation they go on to the
        /// base class. The key itself becomes part of the text's tag, so renaming a key also means
        /// renaming its texts.
        /// </summary>
        public override string? GetValueForKey(string key, AstroDate date, SkyObject thisSkyObject, SkyObject sun, INavigator navigator) => key switch
        {
            "VISUAL_MAGNITUDE" => FormatUtils.FormatMagnitude(constellation.Magnitude),
            "CONSTELLATION_LATIN_NAME" => constellation.LatinName == null ? null : Localization.Localize(constellation.LatinName, Names),
            "CONSTELLATION_STAR_COUNT" => constellation.NumberOfStars.ToString(CultureInfo.InvariantCulture),
            "ASTERISM_TYPE" or "ASTERISM_SUBTYPE" or "ASTERISM_ERA" or "ASTERISM_CONSTELLATIONS" when IsAsterism =>
                Localization.Localize($"{key}_TAG_VALUE_{Name}", Figures),
            _ => base.GetValueForKey(key, date, thisSkyObject, sun, navigator),
        };

        protected override List<string> LocalizeTypes(bool useDefault) =>
            IsAsterism
                ? TypeWords(useDefault, "OBJECT_ASTERISM_PLURAL", "OBJECT_ASTERISM")
                : TypeWords(useDefault, "OBJECT_CONSTELLATION_PLURAL", "OBJECT_CONSTELLATION");

        protected override void AddAlternativeNames(List<string> names)
        {
            AddStringToArray(Comment, names);
            AddStringToArray(MainTag, names);
            // A result equal to the key counts as a missing text and is not added as a name.
            if (!IsAsterism && $"name_{Name}_star" is var ofItsStars && Localization.Localize(ofItsStars, Names) is var genitive && genitive != ofItsStars)
                AddStringToArray(genitive, names);
        }
    }
}
