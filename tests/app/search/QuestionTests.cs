using System.Globalization;
using System.Text;
using Ostrel.NoctovaPro;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What people ask in each language, and whether the first row answers it.</summary>
/// <remarks>The lists were written by people who speak the language and hadn't seen the program. QUESTIONS names a folder with others;
/// with SHARES_ONLY nothing of them is shown.
/// "none" stands for what the program doesn't know: no object and no event may be taken for it.</remarks>
public sealed class QuestionTests(SearchLanguageTests.Program program) : IClassFixture<SearchLanguageTests.Program>
{
    private const double Wanted = 0.97, WantedOfEach = 0.93;

    [Fact]
    public void People_get_what_they_ask_for()
    {
        var folder = Environment.GetEnvironmentVariable("QUESTIONS") ?? Path.Combine(AppContext.BaseDirectory, "search", "questions");
        var (report, all, allRight, least) = (new StringBuilder("\n"), 0, 0, 1.0);
        foreach (var file in Directory.GetFiles(folder, "*.tsv").Order(StringComparer.Ordinal))
        {
            var language = Path.GetFileNameWithoutExtension(file);
            var search = program.Speak(language == "zh" ? "zh_TW" : language, new(2026, 12, 28, 12, 0, 0, DateTimeKind.Utc));
            var asked = new AskedSky(search.Provider);
            var (count, wrong, unknown) = (0, new List<string>(), new List<string>());
            foreach (var line in File.ReadLines(file).Where(static line => line.Contains('\t') && line[0] != '#'))
            {
                var (typed, expected) = (line.Split('\t')[0], line.Split('\t')[1]);
                if (!asked.IsKnown(expected))
                {
                    unknown.Add(line);
                    continue;
                }
                count++;
                var rows = search.Shown(typed);
                if (expected == "none" ? rows.Exists(static row => row is not NewsSearchItem) : rows.Count == 0 || !asked.IsAnswer(rows[0], expected))
                    wrong.Add($"    {typed} -> {expected}: {string.Join(", ", rows.Take(3).Select(search.Name))}");
            }
            var share = 1 - ((double)wrong.Count / count);
            (all, allRight, least) = (all + count, allRight + count - wrong.Count, Math.Min(least, share));
            report.AppendLine(CultureInfo.InvariantCulture, $"{language}: {count - wrong.Count} of {count}, {share:0.0%}; {unknown.Count} unknown");
            if (Environment.GetEnvironmentVariable("SHARES_ONLY") == null)
                report.AppendJoin('\n', wrong).AppendLine().AppendLine(unknown.Count == 0 ? "" : "    unknown: " + string.Join("; ", unknown));
        }
        report.AppendLine(CultureInfo.InvariantCulture, $"all: {allRight} of {all}, {(double)allRight / all:0.0%}");
        if (Environment.GetEnvironmentVariable("QUESTIONS") != null)
            Console.Error.WriteLine(report);
        Assert.True(allRight >= Wanted * all && least >= WantedOfEach, report.ToString());
    }
}
