/*
 * Checks what the aggregator puts into the system's search index, and what it makes of an entry
 * opened there. The test class is itself the index: the constructor registers the services, sets
 * Spotlight.SystemIndex to this object and then creates the aggregator. Reindex fills _index
 * through the two explicit interface methods at the end, which report _status as their result. The
 * aggregator's events go to _opened, so the tests read only these two collections.
 */
using Ostrel.NoctovaPro.Core;
using Ostrel.Service;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>A system whose search takes the program's contents.</summary>
public sealed class SystemSearchTests : IDisposable, ISystemIndex
{
    private readonly Stage _stage = new(draw: false);
    private readonly Dictionary<string, Spotlight.Item> _index = [];
    /// <summary>
    /// Shared by four events, so comparing the whole list also shows that none of the others was
    /// raised.
    /// </summary>
    private readonly List<string> _opened = [];
    private readonly NxProSpotlightAggregator _aggregator;
    /// <summary>
    /// The result code for Add and Delete: 0 makes a run end as "done", 1 as "failed".
    /// </summary>
    private int _status;

    public SystemSearchTests()
    {
        Dispatcher.Instance!.Ensure();
        Localization.ActiveLanguage = "en";
        Utils.WriteAllTextSafe(Path.Combine(Paths.PersistentDataPath, "Localization", "en_spotlight.strings"), """
            "cs_name_visibletonight" = "Tonight";
            "cs_keys_visibletonight" = "evening,stars";
            "cs_description_Mars" = "The red one";
            """);
        ServiceInitializer.RegisterInstance<ILanguages>(new Languages());
        ServiceInitializer.RegisterInstance(new SkyObjectsDataProvider());
        var objects = new Objects();
        ServiceInitializer.RegisterInstance<IObjects>(objects);
        ServiceInitializer.RegisterInstance<ISkyObjectsInfoProvider>(new SkyObjectsInfoProvider());
        objects.Initialize();
        Spotlight.SystemIndex = this;
        _aggregator = new();
        _aggregator.TagOpened += tag => _opened.Add(tag);
        _aggregator.NewsOpened += id => _opened.Add("news " + id);
        _aggregator.ObjectOpened += (type, id) => _opened.Add($"{type} {id}");
        _aggregator.IndexCompleted += result => _opened.Add(result ? "done" : "failed");
    }

    public void Dispose()
    {
        _aggregator.Dispose();
        _stage.Dispose();
    }

    [Fact]
    public void Objects_and_screens_are_found_in_the_users_language()
    {
        _aggregator.Reindex(force: false);
        // No stage has to be stepped here, because this index calls done before it returns.
        Assert.Equal(["done"], _opened);
        // The Serpent has two parts.
        Assert.Equal((89, 8), (Count($"typeID={(int)SkyObjectType.Constellation}&"), Count("TagsExternal/")));
        // Not the Earth, nor Pluto.
        Assert.Equal(["typeID=2&objectID=8"], _index.Keys.Intersect(["typeID=2&objectID=3", "typeID=2&objectID=8", "typeID=2&objectID=9"]));
        var (mars, tonight) = (_index["typeID=2&objectID=4"], _index["TagsExternal/visibletonight"]);
        Assert.Equal(("Mars", "The red one"), (mars.Name?.Name, mars.Description?.Name));
        Assert.DoesNotContain("Mars", mars.AlternateNames.Select(name => name.Name));
        Assert.Equal(("Tonight", "evening stars"), (tonight.Name?.Name, string.Join(' ', tonight.Keywords.Select(word => word.Name))));

        // Only another language, or a failure, asks for it again.
        _index.Clear();
        // Clearing the dictionary tells the aggregator nothing, so it is the new language that
        // starts this run.
        Localization.ActiveLanguage = "de";
        _status = 1;
        _aggregator.Reindex(force: false);
        Assert.Equal(["done", "failed"], _opened);
        // The language stays German now: what calls for another run is the failure before.
        _status = 0;
        _aggregator.Reindex(force: false);
        Assert.Contains("Jungfrau", _index.Values.Select(item => item.Name?.Name));
    }

    /// <summary>
    /// Null means that no event may be raised. 4294967300 is 2^32 + 4: cut to 32 bits it would
    /// become 4 and open Mars, so a number that overflows has to be refused.
    /// </summary>
    [Theory]
    [InlineData("""{"userInfo":"x/TagsExternal/visibletonight"}""", "visibletonight")]
    [InlineData("""{"userInfo":"NewsExternal/mars-2027"}""", "news mars-2027")]
    [InlineData("""{"userInfo":"typeID=2&objectID=4"}""", "2 4")]
    [InlineData("""{"userInfo":"typeID=2&objectID=4294967300"}""", null)]
    [InlineData("""{"userInfo":"typeID=2"}""", null)]
    [InlineData("""{"userInfo":7}""", null)]
    [InlineData("[", null)]
    public void What_the_user_opens_there_comes_back(string userInfo, string? opened)
    {
        _aggregator.ParseExternalActivity(userInfo);
        Assert.Equal(opened == null ? [] : [opened], _opened);
    }

    void ISystemIndex.Add(IReadOnlyList<Spotlight.Item> items, Action<int> done)
    {
        foreach (var item in items)
            _index[item.Identifier] = item;
        done(_status);
    }

    void ISystemIndex.Delete(IReadOnlyList<string>? identifiers, Action<int> done)
    {
        // Null deletes everything. The keys are copied first, so the loop doesn't walk the
        // dictionary it is changing.
        foreach (var identifier in identifiers ?? [.. _index.Keys])
            _index.Remove(identifier);
        done(_status);
    }

    /// <summary>
    /// Callers end a type with "&amp;", or typeID=1 would also count typeID=10.
    /// </summary>
    private int Count(string start) => _index.Keys.Count(key => key.StartsWith(start));
}
