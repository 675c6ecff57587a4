/*
 * Checks the help texts that FAQProvider and CustomProvider build from localized strings: complete
 * in each supported language, counted by their numbers, and replaced by a downloaded archive where
 * that has the language. Both providers follow the active language, so a test sets it before it
 * asks for a list.
 */
using Ostrel.Server;
using Ostrel.Service;
using Xunit;

namespace Ostrel.Tests;

public sealed class HelpTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);

    public HelpTests() => Dispatcher.Instance!.Ensure();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Every_language_has_all_of_the_help_and_shows_no_key()
    {
        var seen = new HashSet<string>();
        foreach (var language in Localization.SupportedLanguages)
        {
            Localization.ActiveLanguage = language;
            var questions = FAQProvider.CreateFAQ();
            // Rows come in two halves, ten questions and then ten answers, joined by TargetRow:
            // row 0 points to row 10 and row 10 back to row 0.
            Assert.Equal((20, 10, 0), (questions.Count, questions[0].TargetRow, questions[10].TargetRow));
            Assert.Equal((6, 4, 5, 30), (Count("HOWTO_SKY"), Count("HOWTO_TIME"), Count("HOWTO_KEYS"), Count("menuGlossary")));
            string[] texts =
            [
                .. questions.Skip(10).SelectMany(row => new[] { row.Question, row.Answer }),
                .. CustomProvider.CreateList("menuGlossary").SelectMany(row => new[] { row.Title, row.Text }),
                .. CustomProvider.CreateList("HOWTO_SKY").Select(row => row.Text),
                .. new[] { "MENU_HELP", "HELP_FAQ", "HOWTO_SKY", "HOWTO_TIME", "HOWTO_KEYS", "menuGlossary",
                    "INFO_NOTICE_LOCATION_UNKNOWN", "INFO_NOTICE_LOCATION_TIMEOUT" }.Select(key => Localization.Localize(key)),
            ];
            // A missing text shows as its own key, such as HOWTO_SKY, so an underscore gives it
            // away.
            Assert.DoesNotContain(texts, text => text.Length == 0 || text.Contains('_'));
            // Nobody got the answers of another language.
            Assert.All(questions.Skip(10), row => Assert.True(seen.Add(row.Answer), row.Answer));
        }

        static int Count(string list) => CustomProvider.CreateList(list).Count;
    }

    [Fact]
    public void Lists_are_counted_by_their_own_numbers()
    {
        using var content = new OwnContent();
        // The number must follow the list's name at once: HOWTO_A2_1 and HOWTO_A_B_1 belong to
        // other lists, so HOWTO_A has two entries. The second has no text and shows its key
        // instead.
        content.Write("Localization/en_howto.strings", """
            "HOWTO_A_1_TITLE" = "a"; "HOWTO_A_1_TEXT" = "b"; "HOWTO_A_2_TITLE" = "c"; "HOWTO_A2_1_TITLE" = "d"; "HOWTO_A_B_1_TITLE" = "e";
            """);
        Localization.ActiveLanguage = "en";
        Assert.Equal([new("HowTo1", "a", "b"), new("HowTo2", "c", "HOWTO_A_2_TEXT")], CustomProvider.CreateList("HOWTO_A"));
        Assert.Equal((true, false, 0), (CustomProvider.Supports("HOWTO_A"), CustomProvider.Supports("MENU"), CustomProvider.CreateList("MENU").Count));
    }

    [Fact]
    public void Downloaded_questions_take_the_place_of_the_shipped_ones_in_their_languages()
    {
        using var server = new TestServer();
        File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "edition.json"), $$"""{"serverURL": "{{server.Address}}"}""");
        server.Files["/FAQ/v2/faq.zip"] = new(Archive.Of(
            ("faq.json", """{"FAQ": [{"question": "Q", "answer": "A"}, {"question": 5}, null]}"""),
            ("de_faq.strings", "\"Q\" = \"Warum?\"; \"A\" = \"Darum.\";")));
        Localization.ActiveLanguage = "de";
        Assert.Equal(20, FAQProvider.CreateFAQ().Count);
        FAQProvider.PrepareFAQ("v2/");
        FAQProvider.PrepareFAQ("v2/");
        // Of the three entries in the archive, the one with a number and the null are dropped, so
        // one pair of rows remains. Both calls of PrepareFAQ share one request.
        _stage.Until(() => FAQProvider.CreateFAQ().Count == 2);
        Assert.Equal([new("q1", "Warum?", "", 1), new("a1", "Warum?", "Darum.", 0)], FAQProvider.CreateFAQ());
        Assert.Single(server.Requests);
        Localization.ActiveLanguage = "fr";
        // The archive has strings for German alone, so French keeps the shipped twenty rows.
        Assert.Equal(20, FAQProvider.CreateFAQ().Count);
    }
}
