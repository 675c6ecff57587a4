/*
 * Holds the base of the info classes for objects in the sky, with the names of the text tables
 * they share. Most of it rests on tags: PrepareTags makes them, TextTags may swap them for others,
 * and titles, short names and synonyms are looked up by them. Each text or list is built at its
 * first reading and then kept in a field, so whatever it depends on has to be in place before
 * that. Kinds differ by overriding the Prepare, Localize and Add methods, while the public
 * properties do the caching.
 */
namespace Ostrel.Sky;

public partial class SkyObjectsInfoProvider
{
    private const string Names = "name", Terms = "astroterms", TagNames = "infotags", Figures = "info";
    /// <summary>
    /// Shown where a value belongs to the object but is not known, whereas null says that there is
    /// no answer for the key.
    /// </summary>
    private const string Unknown = "-";

    /// <summary>What all kinds have in common: texts that are looked up by tags, once, when somebody asks for them.</summary>
    private abstract class InfoSkyObject(Data.SkyObject record) : IInfoObject
    {
        /// <summary>
        /// Open to subclasses so that those with other fallbacks for a title can override the
        /// property and still use the same cache.
        /// </summary>
        protected string? KnownTitle, KnownShortTitle, KnownEnglishTitle;

        private IReadOnlyList<string>? _textTags;
        private List<string>? _tags, _alternativeNames, _specialNames, _localizedTypes, _englishTypes;
        /// <summary>
        /// These two answers may be null, so a flag has to tell "looked up, nothing there" from
        /// "not looked up yet".
        /// </summary>
        private bool _hasEnglishTitle, _hasSpecialNames;

        public int Id { get; } = record.Id;
        public virtual string? Name { get; protected set; } = record.Name;
        public abstract SkyObjectType Type { get; }

        public IReadOnlyList<string> Tags => _tags ??= PrepareTags();
        /// <summary>
        /// Has to be set before TextTags or any text is first read; a later change has no effect on
        /// what is already kept.
        /// </summary>
        public Func<SkyObjectType, IReadOnlyList<string>, IReadOnlyList<string>>? TextTagsOf { get; set; }
        /// <summary>
        /// Without a function, or when it returns null, the object's own tags are used.
        /// </summary>
        public IReadOnlyList<string> TextTags => _textTags ??= TextTagsOf?.Invoke(Type, Tags) ?? Tags;
        public string MainTag => Tags is [var first, ..] ? first : "";
        public virtual string GalleryTag => MainTag;
        public string AnalyticsTag => $"{Type}|{MainTag}";

        /// <summary>
        /// The last resort, made of type and id, keeps the title from ever being empty here.
        /// </summary>
        public virtual string? Title =>
            KnownTitle ??= LocalizeTitle(false) is { Length: > 0 } text ? text : !string.IsNullOrEmpty(Name) ? Name : $"{Type}_{Id}_TITLE";
        /// <summary>
        /// Falls back to Title, so a subclass that overrides Title changes the short title with it.
        /// </summary>
        public virtual string? ShortTitle => KnownShortTitle ??= Localize("shortname_", Names) is { Length: > 0 } text ? text : Title;
        public virtual string? Comment => null;

        public string? EnglishTitle
        {
            get
            {
                if (!_hasEnglishTitle)
                    (KnownEnglishTitle, _hasEnglishTitle) = (LocalizeTitle(true), true);
                return KnownEnglishTitle;
            }
        }

        public IReadOnlyList<string> AlternativeNames
        {
            get
            {
                if (_alternativeNames == null)
                {
                    // The English title goes in first, so that names added by the subclass are
                    // compared with it and repetitions are dropped.
                    AddStringToArray(EnglishTitle, _alternativeNames = []);
                    AddAlternativeNames(_alternativeNames);
                }
                return _alternativeNames;
            }
        }

        public IReadOnlyList<string>? SpecialNames
        {
            get
            {
                if (!_hasSpecialNames)
                    (_specialNames, _hasSpecialNames) = (PrepareSpecialNames(), true);
                return _specialNames;
            }
        }

        public IReadOnlyList<string>? LocalizedTypes => _localizedTypes ??= LocalizeTypes(false);
        public IReadOnlyList<string>? EnglishTypes => _englishTypes ??= LocalizeTypes(true);
        public virtual bool AtlasAvailability => false;
        public abstract string? GetFiguresKind();
        public virtual string? GetInfographicsKind() => null;
        public abstract string[] GetFactsIdentifiers();
        public abstract string? GetValueForKey(string key, AstroDate date, SkyObject thisSkyObject, SkyObject sun, INavigator navigator);

        /// <summary>The name as a tag: no slash, and nothing for the sign that stands for a consonant in Polynesian names.</summary>
        protected static string? FixTag(string? text) => text?.Replace('/', '_').Replace("\u02BB", "", StringComparison.Ordinal);

        /// <summary>No text that another one begins with.</summary>
        protected static void AddStringToArray(string? text, List<string> list)
        {
            // An entry that begins with the text, or equals it, makes the text superfluous: with
            // "Crab Nebula" in the list, "Crab" is not added. The comparison is ordinal, so case
            // matters.
            if (string.IsNullOrEmpty(text) || list.Exists(entry => entry.StartsWith(text, StringComparison.Ordinal)))
                return;
            // The other way round the longer text replaces the shorter. One removal is enough: two
            // entries that both begin this text would begin one another, which a list filled only
            // through this method does not contain. The new text goes to the end, not to the place
            // of the old one.
            if (list.FindIndex(entry => text.StartsWith(entry, StringComparison.Ordinal)) is >= 0 and var covered)
                list.RemoveAt(covered);
            list.Add(text);
        }

        protected static void AddSplitStringToArray(string? text, List<string> list)
        {
            // A null text adds nothing, and empty parts between commas are dropped by
            // AddStringToArray.
            foreach (var part in text?.Split(',') ?? [])
                AddStringToArray(part, list);
        }

        /// <summary>The catalogue's tag, then what a kind has besides, then the name.</summary>
        protected virtual List<string> PrepareTags() => MakeTags(record.L10nTag, FixTag(record.Name));

        /// <summary>
        /// Keeps the order of the arguments and leaves out null and empty ones, so the first that
        /// is present becomes MainTag.
        /// </summary>
        protected static List<string> MakeTags(params ReadOnlySpan<string?> texts)
        {
            var tags = new List<string>();
            foreach (var text in texts)
                if (!string.IsNullOrEmpty(text))
                    tags.Add(text);
            return tags;
        }

        /// <summary>Words for what it is, in the user's language or in English. Those that are split hold several.</summary>
        protected virtual List<string>? LocalizeTypes(bool useDefault) => null;
        protected virtual List<string>? PrepareSpecialNames() => null;
        protected virtual void AddAlternativeNames(List<string> names) { }

        protected static List<string> TypeWords(bool useDefault, params ReadOnlySpan<string> keys)
        {
            var words = new List<string>();
            AddTypeWords(words, useDefault, keys);
            return words;
        }

        /// <summary>
        /// Adds to a list that may already hold words, so a kind can combine general and special
        /// ones. Keys with "_ALT" in them are treated differently: their text is split at commas,
        /// and it is skipped when it equals the key, the sign of a missing text.
        /// </summary>
        protected static void AddTypeWords(List<string> words, bool useDefault, ReadOnlySpan<string> keys)
        {
            foreach (var key in keys)
            {
                var text = Localization.Localize(key, useDefault, Terms);
                // Other words for the same, several in a text; not every language has some.
                if (!key.Contains("_ALT", StringComparison.Ordinal))
                    AddStringToArray(text, words);
                else if (text != key)
                    AddSplitStringToArray(text, words);
            }
        }

        /// <summary>
        /// Looks up by TextTags and not by Tags, so a replacement from TextTagsOf reaches titles,
        /// short names and synonyms alike.
        /// </summary>
        protected string? LocalizeTitle(bool useDefault) => LocalizationExtensions.Localize("name_", TextTags, Names, useDefault);
        protected string? Localize(string prefix, string table) => LocalizationExtensions.Localize(prefix, TextTags, table, useDefault: false);
        protected static string FormatMoment(AstroDate date) => AstroDateFormatter.Format(date, DateTimeFormatterStyle.Medium, DateTimeFormatterStyle.Medium);
        protected static string ConstellationName(Data.Constellation record) => Localization.Localize("name_" + record.Name, Names);
    }
}
