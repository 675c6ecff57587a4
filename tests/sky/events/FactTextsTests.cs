/*
 * Asks SkyObjectsInfoProvider for the titles, kinds, names and comments of sky objects in the
 * supported languages, and takes blank texts and raw keys as faults. The constructor sets English,
 * registers languages, catalogue and objects with ServiceInitializer, then creates the provider
 * and initializes the objects. One test walks through the objects, another through keys put
 * together from parts. The others change the language or merge records while _facts lives on, so
 * an answer that it kept too long would show.
 */
using System.Text.RegularExpressions;
using Ostrel.NoctovaPro.Core;
using Ostrel.Service;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Every language has a text for all that the program says of objects, and the texts follow language and catalogue.</summary>
public sealed partial class FactTextsTests : IDisposable
{
    private static readonly SkyObjectType[] _kinds =
    [
        SkyObjectType.Star, SkyObjectType.Planet, SkyObjectType.Constellation, SkyObjectType.DeepSpace,
        SkyObjectType.MeteorShower, SkyObjectType.Satellite, SkyObjectType.Asteroid,
        SkyObjectType.Dwarf, SkyObjectType.Comet, SkyObjectType.SatelliteGroup,
    ];

    private readonly Stage _stage = new(draw: false);
    private readonly SkyObjectsDataProvider _catalogue = new();
    private readonly SkyObjectsInfoProvider _facts;
    private readonly Objects _objects = new();

    public FactTextsTests()
    {
        Dispatcher.Instance!.Ensure();
        // The language is static and outlives a test, while xUnit runs this constructor before
        // each one, so each starts from English.
        Localization.ActiveLanguage = "en";
        ServiceInitializer.RegisterInstance<ILanguages>(new Languages());
        ServiceInitializer.RegisterInstance(_catalogue);
        ServiceInitializer.RegisterInstance<IObjects>(_objects);
        _facts = new();
        _objects.Initialize();
    }

    public static TheoryData<string> Languages => [.. Localization.SupportedLanguages];

    public void Dispose() => _stage.Dispose();

    /// <summary>The catalogue is asked for thousands of objects, which is enough once.</summary>
    [Fact]
    public void No_object_is_without_a_name_and_a_kind()
    {
        foreach (var language in Localization.SupportedLanguages)
        {
            Localization.ActiveLanguage = language;
            // Nameless has gone through the whole catalogue by now; taking 20 just keeps the
            // message of a failure short.
            Assert.Empty(Nameless().Take(20).Select(fault => $"{language}: {fault}"));
        }
    }

    private List<string> Nameless()
    {
        var bad = new List<string>();
        foreach (var one in _kinds.SelectMany(_objects.SkyObjects))
        {
            // Both lists are spread without a check, so a null list throws here and is not
            // recorded as a fault.
            foreach (var text in (string?[])[_facts.GetTitle(one), _facts.GetShortTitle(one),
                .. _facts.GetLocalizedTypes(one)!, .. _facts.GetAlternativeNames(one)!])
                if (string.IsNullOrWhiteSpace(text) || Key().IsMatch(text))
                    bad.Add($"{one.Type} {one.Id}: {text}");
            // An empty list adds nothing to the loop above and would pass unseen, hence its own
            // check. Objects with Id 9 may have no kind, whatever their type.
            if (_facts.GetLocalizedTypes(one) is [] && one.Id != 9)
                bad.Add($"{one.Type} {one.Id} has no kind");
            // A comment may be missing or blank; only a raw key in it is a fault.
            if (_facts.GetComment(one) is { } comment && Key().IsMatch(comment))
                bad.Add($"{one.Type} {one.Id}: {comment}");
        }
        return bad;
    }

    /// <summary>Keys that the code puts together, so that no search finds them.</summary>
    [Theory]
    [MemberData(nameof(Languages))]
    public void Every_key_that_can_be_formed_has_a_text(string language)
    {
        string[] kinds = ["STAR", "PLANET", "MOON", "DWARF", "ASTEROID", "COMET", "MISSION", "SATELLITE",
            "SATELLITEGROUP", "METEORSHOWER", "CONSTELLATION", "ASTERISM", "DEEPSPACE", "GALAXY", "CLUSTER", "NEBULA"];
        // Each kind gives two keys, such as OBJECT_STAR and OBJECT_STAR_PLURAL. Moon phases run
        // from 0 to 7, meteor ratings from 0 to 5. The catalogue names come from the provider, so
        // a catalogue that it adds needs a text too.
        var terms = kinds.SelectMany(static kind => new[] { $"OBJECT_{kind}", $"OBJECT_{kind}_PLURAL" })
            .Concat(Enumerable.Range(0, 8).Select(static i => $"MOON_PHASE_{i}")).Concat(Enumerable.Range(0, 6).Select(static i => $"METEOR_RATING_{i}"))
            .Concat(_facts.GetCatalogShortNames(SkyObjectType.Star)!.Concat(_facts.GetCatalogShortNames(SkyObjectType.DeepSpace)!)
                .Select(static catalog => $"catalog_{catalog}_alt"));
        var names = Enum.GetNames<DeepSpaceType>().Select(static type => "name_dso_type_" + type);
        // Except works on the whole chain before it: the general AVERAGE_DISTANCE_FROM_PARENT is
        // dropped wherever a list has it, and the seven keys with a parent's name are checked
        // instead. It also removes duplicates.
        var figures = Resources.Names("Data/Info").SelectMany(static list => InfoFigureData.Load("Data/Info/" + list)!.AllKeys)
            .Concat(["ASTERISM_TYPE", "ASTERISM_SUBTYPE", "ASTERISM_ERA", "ASTERISM_CONSTELLATIONS"])
            .Concat(((string[])["EARTH", "MARS", "JUPITER", "SATURN", "URANUS", "NEPTUNE", "PLUTOSYSTEM"])
                .Select(static parent => "AVERAGE_DISTANCE_FROM_" + parent))
            .Except(["AVERAGE_DISTANCE_FROM_PARENT"]).Select(static key => key + "_TAG_NAME");
        // Localize hands back the key itself when it finds no text, so a result equal to its key
        // counts as missing, as does a blank one.
        foreach (var (table, keys) in ((string, IEnumerable<string>)[])[("astroterms", terms), ("name", names), ("infotags", figures)])
            Assert.DoesNotContain(keys, key => Localization.Localize(key, table, language) is var text && (text == key || text.Trim().Length == 0));
    }

    [Fact]
    public void The_very_next_text_is_in_the_new_language()
    {
        var moon = (SkyObjectType.Planet, 31);
        Assert.Equal(("Moon", "Moons"), (_facts.GetTitle(moon), _facts.GetLocalizedTypes(moon)![0]));
        // The stage isn't stepped between this change and the next question, so the new language
        // has to hold at once. The English title must stay as it was.
        Localization.ActiveLanguage = "de";
        Assert.Equal(("Mond", "Monde", "Moon"), (_facts.GetTitle(moon), _facts.GetLocalizedTypes(moon)![0], _facts.GetEnglishTitle(moon)));
    }

    /// <summary>The catalogue tells of changes with its lock held, on the thread that brought them.</summary>
    [Fact]
    public async Task Changes_and_questions_from_many_threads_never_wait_for_each_other()
    {
        // The same records are merged again and again, so their titles stay equal and differing
        // answers can only come from the threads disturbing each other.
        var stars = _catalogue.Get<Ostrel.Sky.Data.Star>(SkyObjectType.Star).Take(1000).ToArray();
        var token = TestContext.Current.CancellationToken;
        var changes = Task.Run(() =>
        {
            for (var i = 0; i < 200; i++)
                _catalogue.Merge(stars);
        }, token);
        var questions = Enumerable.Range(0, 6)
            .Select(_ => Task.Run(() => stars.Select(star => _facts.GetTitle((SkyObjectType.Star, star.Id))).ToArray(), token)).ToArray();
        var all = Task.WhenAll(questions);
        // The test's own thread goes on stepping the stage while six tasks ask and one merges, so
        // that work waiting for the stage can't hold them up.
        while (!all.IsCompleted)
            _stage.Step();
        await changes;
        // Each task's titles become one string; a single distinct string means that the six tasks
        // got the same titles in the same order.
        Assert.Single((await all).Select(static titles => string.Join("|", titles)).Distinct());
    }

    [Fact]
    public void A_changed_record_is_told_anew()
    {
        var key = (SkyObjectType.Comet, 5);
        // Asked before the merge, so that a remembered title would be caught after it.
        Assert.Equal("122P/de Vico", _facts.GetTitle(key));
        _catalogue.Merge(new Ostrel.Sky.Data.Comet { Id = 5, Name = "New\u02BB/name" });
        // Unlike a new language, a changed record is asked about after a step of the stage.
        _stage.Step();
        // The title keeps the two special characters, while in the tag a single underscore stands
        // in their place.
        Assert.Equal(("New\u02BB/name", "New_name"), (_facts.GetTitle(key), _facts.GetMainTag(key)));
    }

    /// <summary>
    /// Finds what a finished text must not contain: an unfilled %{ anywhere, _TITLE at the end, or
    /// the beginning of a key, as in name_dso_type_ or OBJECT_STAR.
    /// </summary>
    [GeneratedRegex(@"%\{|_TITLE$|^(name|syn|shortname|OBJECT)_")]
    private static partial Regex Key();
}
