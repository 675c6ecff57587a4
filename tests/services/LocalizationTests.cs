/*
 * Checks the choice of language, the lookup of texts and the shipped translation files themselves.
 * The lookup tests set a language and ask Localization.Localize, some with an OwnContent that
 * holds small tables written for the case. The file tests read the content folders line by line
 * through StringList and compare each language with English. Swap stands in for downloaded texts,
 * to show in which order the sources are asked.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Xunit;

namespace Ostrel.Tests;

public sealed class LocalizationTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData("pt-BR", "pt")]
    [InlineData("zh-HK", "zh_TW")]
    [InlineData("zh-Hant-TW", "zh_TW")]
    [InlineData("zh-SG", "zh_CN")]
    [InlineData("nb-NO", "en")]
    [InlineData("kok-IN", "en")]
    [InlineData("", "en")]
    public void It_speaks_the_systems_language_or_English(string system, string language)
    {
        // The culture is set before ActiveLanguage is first read in the test. A region can decide,
        // as zh-HK gives zh_TW and zh-SG gives zh_CN; a language without texts gives English.
        SystemCulture.Use(CultureInfo.GetCultureInfo(system));
        Assert.Equal(language, Localization.ActiveLanguage);
    }

    [Fact]
    public void The_users_choice_wins_and_stays()
    {
        SystemCulture.Use(CultureInfo.GetCultureInfo("de-DE"));
        Assert.Equal("Jahre", Localization.Localize("COMMON_TIME_JULIANYEAR", "common"));

        Localization.ActiveLanguage = "fr_CA";

        Assert.Equal(("fr", "ans"), (Localization.ActiveLanguage, Localization.Localize("COMMON_TIME_JULIANYEAR", "common")));
        // The choice is stored as it was given, though the language in use is the plain "fr".
        Assert.Equal("fr_CA", PreferencesEx.GetString("UserSelectedLanguage"));
    }

    /// <summary>A text that a language still lacks is shown in English.</summary>
    [Fact]
    public void Shipped_tables_hold_each_key_of_English_once()
    {
        // Faults are gathered and not asserted one by one, so a single run names them all.
        var faults = new List<string>();
        var folder = Path.Combine(Folders.Content, "Localization");
        // Pairs each English table with each supported language. Cutting three characters takes
        // off "en_", so "en_common" gives the table "common".
        foreach (var (table, language) in
            from file in Directory.GetFiles(folder, "en_*.strings")
            from language in Localization.SupportedLanguages
            select (Path.GetFileNameWithoutExtension(file)[3..], Localization.LanguagePath(language)))
        {
            var (name, keys) = ($"{language}_{table}.strings", new HashSet<string>());
            var english = Localization.GetTranslations(table, "en")!;
            var path = Path.Combine(folder, name);
            // A table that a language lacks counts as empty and is no fault.
            foreach (var line in File.Exists(path) ? File.ReadAllLines(path) : [])
            {
                var entries = StringList.Read(line);
                // A line without a key gives an empty string here, and the next test records it.
                // Reading line by line also lets a repeated key be seen, which one merged list
                // would hide.
                var key = entries.GetKeys().SingleOrDefault() ?? "";
                if (key.Length == 0 || entries[key].Trim().Length == 0)
                    faults.Add($"{name}: not one key with its text: {line}");
                else if (!english.Contains(key))
                    faults.Add($"{name}: English has no {key}");
                else if (!keys.Add(key))
                    faults.Add($"{name}: twice: {key}");
            }
        }

        Assert.Empty(faults);
    }

    [Theory]
    [InlineData("descriptions")]
    [InlineData("faq")]
    public void Longer_texts_have_the_same_keys_in_each_language(string folder)
    {
        var files = Directory.GetFiles(Path.Combine(Folders.Content, folder), "*.strings");
        // Keys stay in the order of the file, and Single insists on exactly one for each line.
        var tables = Array.ConvertAll(files, file => File.ReadLines(file).Select(line => StringList.Read(line).GetKeys().Single()).ToList());
        Assert.Equal(Localization.SupportedLanguages.Count, files.Length);
        // One file is enough for this: the last assertion holds all files equal to English, this
        // one included, so no other can repeat a key.
        Assert.Equal(tables[0].Distinct(), tables[0]);
        var english = tables[Array.FindIndex(files, static file => Path.GetFileName(file).StartsWith("en", StringComparison.Ordinal))];
        // Names each missing or surplus key with its file, which reads better than two long lists
        // that differ. Except ignores order and repetition, so the full comparison below is still
        // needed.
        Assert.Empty(files.Zip(tables, (file, keys) => english.Except(keys).Concat(keys.Except(english)).Select(key => $"{key} in {Path.GetFileName(file)}"))
            .SelectMany(static faults => faults));
        Assert.All(tables, keys => Assert.Equal(english, keys));
    }

    /// <summary>French writes a blank before them. One that may break a line leaves the sign alone on the next.</summary>
    [Fact]
    public void A_French_sign_stays_on_the_line_of_its_word() =>
        Assert.Empty(from folder in (string[])["Localization", "descriptions", "faq"]
                     from file in Directory.GetFiles(Path.Combine(Folders.Content, folder), "fr*.strings")
                     from line in File.ReadLines(file)
                     where StringList.Read(line) is var entries && entries.GetKeys().Any(key => Regex.IsMatch(entries[key], " [:;!?»]|« "))
                     select line);

    [Fact]
    public void What_is_nowhere_is_its_own_text_and_changes_no_language()
    {
        Localization.ActiveLanguage = "de";
        // A key found in no table comes back as itself, with or without a table named.
        Assert.Equal("X", Localization.Localize("X"));
        Assert.Equal("X", Localization.Localize("X", "nowhere"));
        Assert.Equal("Sucher", Localization.Localize("QUICK_SETTINGS_TELRAD"));
        // A language named in the call gets no help from English here: the key itself comes back,
        // and the active language stays German.
        Assert.Equal("COMPASS_N", Localization.Localize("COMPASS_N", "main", "sv"));
        Assert.Equal("de", Localization.ActiveLanguage);
    }

    [Fact]
    public void A_broken_table_turns_English_alone()
    {
        using var content = new OwnContent();
        content.Write("Localization/en_one.strings", "\"A\" = \"English\";");
        // The second line lacks its equals sign. That rejects the whole table, the good first line
        // included.
        content.Write("Localization/de_one.strings", "\"A\" = \"Deutsch\";\n\"B\" \"C\";");
        content.Write("Localization/de_two.strings", "\"A\" = \"Deutsch\";");
        using var log = new LogLines();
        Localization.ActiveLanguage = "de";

        // Table "one" falls back to English while "two" stays German, so the damage does not
        // spread to the language.
        Assert.Equal(("English", "Deutsch"), (Localization.Localize("A", "one"), Localization.Localize("A", "two")));
        Assert.Equal(["Localization: Localization/de_one.strings: Missing identity operator"], log.Errors);
    }

    [Fact]
    public void A_mapped_key_is_asked_first()
    {
        using var content = new OwnContent();
        content.Write("Localization/en_main.strings", "\"A\" = \"a\";\"B\" = \"b\";\"C\" = \"c\";");
        Localization.ActiveLanguage = "en";
        Localization.LocalizationModifier = new Swap();
        using var log = new LogLines();

        // The order of the calls matters. A is mapped to B, which Swap does not have at the first
        // asking, so the table gives "b". Asked directly, B is now known to Swap and gives
        // "downloaded". C is mapped to Z, which is nowhere, so the text of C is used and the
        // failure logged.
        Assert.Equal(("b", "downloaded", "c"), (Localization.Localize("A"), Localization.Localize("B"), Localization.Localize("C")));
        Assert.Equal(["Localization.Localize: Mapped tag is found nowhere: Z original tag: C"], log.Errors);
    }

    /// <summary>
    /// Maps A to B and C to Z, and has a text of its own for B from the second asking on.
    /// </summary>
    private sealed class Swap : ILocalizationModifier
    {
        /// <summary>
        /// The interface demands the event; handlers are dropped, as the mapping here does not
        /// change.
        /// </summary>
        public event Action? OnMappingUpdated { add { } remove { } }

        public bool MapTag(string tag, string table, out string? mappedTag) => (mappedTag = tag switch { "A" => "B", "C" => "Z", _ => null }) != null;
        /// <summary>
        /// Add returns true the first time, which gives null, and false afterwards, which gives the
        /// text. The answer thus depends on the calls before it.
        /// </summary>
        public string? Localize(string tag, string table, string language, bool nullIfFail) => tag == "B" && !_asked.Add(tag) ? "downloaded" : null;

        private readonly HashSet<string> _asked = [];
    }
}
