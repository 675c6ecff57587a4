/*
 * Checks how a shipped database becomes a copy in the persistent folder, and when that copy is
 * kept, made anew or done without. The constructor writes a shipped file with the single value
 * "shipped". Open returns the value it finds and may then overwrite it, so the next Open shows
 * whether the same copy was used or a fresh one. Keep collects the error lines that belong to
 * these tests, and most tests end by checking that there are none or just the expected one.
 */
using Ostrel.Sky;
using Ostrel.SQLite;
using Xunit;

namespace Ostrel.Tests;

public sealed class CatalogueFileTests : IDisposable
{
    private const string Name = "catalogue_file_test";
    /// <summary>
    /// What follows the name in a copy's file name. Each version thus has a file of its own, such
    /// as catalogue_file_test0.0.9.sqlite for 0.0.9.
    /// </summary>
    private static readonly string _current = Versions.Version + ".sqlite";

    private readonly Stage _stage = new(draw: false);
    private readonly string _shipped = Path.Combine(Folders.BuiltContent, "catalogs", Name + ".sqlite");
    private readonly List<string> _errors = [];

    public CatalogueFileTests()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(_shipped)!);
        // Closed at once, so that no connection holds the shipped file when a test copies or
        // replaces it.
        using (var connection = new SQLiteConnection(_shipped))
            connection.Execute("CREATE TABLE t (value TEXT); INSERT INTO t VALUES ('shipped')");
        Log.Written += Keep;
    }

    public void Dispose()
    {
        // The event is static and outlives the test. A handler left on it would go on collecting
        // lines from later tests.
        Log.Written -= Keep;
        File.Delete(_shipped);
        _stage.Dispose();
    }

    [Fact]
    public void Each_version_begins_with_a_fresh_copy_and_removes_the_old_one()
    {
        PreferencesEx.SetString("Version", "0.0.9");
        // The database of the old version, its journal, and a copy whose name carries no version
        // at all. All three must be gone afterwards.
        foreach (var old in (string[])["0.0.9.sqlite", "0.0.9.sqlite-journal", ".sqlite"])
            File.WriteAllText(PathOf(old), "old");
        Assert.Equal("shipped", Open(change: "changed"));
        Assert.Equal([Name + _current], Directory.GetFiles(Folders.Persistent, Name + "*").Select(Path.GetFileName));

        Versions.Init();
        Assert.Equal("changed", Open());
        Assert.Empty(_errors);
    }

    /// <summary>The calendar's is built anew each year, also when the program stays the same.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(-3)]
    public void A_shipped_file_that_was_made_anew_replaces_the_copy(int daysByWhichTheClockWasSet)
    {
        Open(change: "of last year");
        using (var connection = new SQLiteConnection(_shipped))
            connection.Execute("UPDATE t SET value = 'of this year'");
        // With -3 the shipped file looks older than the copy made from it, so being newer can't be
        // the condition for replacing the copy.
        File.SetLastWriteTimeUtc(_shipped, DateTime.UtcNow.AddDays(daysByWhichTheClockWasSet));
        Assert.Equal("of this year", Open(change: "changed"));
        Assert.Equal("changed", Open());

        // A shipped file that changed but is no database must not cost the user the good copy, and
        // isn't reported as an error either.
        File.WriteAllText(_shipped, "cut short");
        Assert.Equal("changed", Open());
        Assert.Empty(_errors);
    }

    [Fact]
    public void A_start_that_was_interrupted_leaves_the_old_file_to_the_next()
    {
        // The version is known already, the database is still that of the last one.
        PreferencesEx.SetString("Version", Versions.Version.ToString());
        // The database keeps a version of its own next to the general one. This one still names
        // the old file, so that file can be found and removed.
        PreferencesEx.SetString("TestDB.AppVersion", "0.0.9");
        File.WriteAllText(PathOf("0.0.9.sqlite"), "old");
        Assert.Equal("shipped", Open());
        Assert.False(File.Exists(PathOf("0.0.9.sqlite")));
        Assert.Empty(_errors);

        // A copy that was whole once and has vanished is strange.
        File.Delete(PathOf(_current));
        // The database still opens from a fresh copy. The loss only costs one error line.
        Assert.Equal("shipped", Open());
        Assert.Contains("Strange DB file copy", Assert.Single(_errors));
    }

    [Fact]
    public void A_database_that_vanished_is_reported_with_the_state_of_all_files()
    {
        var current = Versions.Version.ToString();
        foreach (var (owner, name) in ((string, string)[])[("SQLiteCalendarEventsDB", "calendar_events"), ("SQLiteSkyObjectsDB", "sky_objects"),
            ("SQLiteMediaDB", "media")])
        {
            PreferencesEx.SetString(owner + ".AppVersion", current);
            // An empty file will do, as the check asks only whether it exists.
            File.WriteAllText(Path.Combine(Folders.Persistent, name + _current), "");
        }
        // An older version here means that the copy for this one hasn't been made yet. That is
        // listed as "Not Copied" and is no reason for a report by itself.
        PreferencesEx.SetString("SQLiteLocationsDB.AppVersion", "0.0.9");
        SQLiteLogHelper.CheckFiles();
        Assert.Empty(_errors);

        File.Delete(Path.Combine(Folders.Persistent, "sky_objects" + _current));
        SQLiteLogHelper.CheckFiles();
        Assert.Equal(
            "Missing Files: CalendarDb: Exists, SkyObjectsDb: No File, MediaDb: Exists, LocationsDb: Not Copied, "
                + "RemoteConfig: No File, RateState: No File, LocalModifEtag: No File",
            Assert.Single(_errors));
    }

    [Fact]
    public void Only_a_version_in_the_settings_names_a_file_to_remove()
    {
        var victim = Path.Combine(Folders.Persistent, "victim.sqlite");
        Directory.CreateDirectory(PathOf(""));
        File.WriteAllText(victim, "not ours");
        // Put into a file name, this text would lead from the folder created above back to
        // victim.sqlite. A setting that isn't a version must not become a path.
        PreferencesEx.SetString("TestDB.AppVersion", "/../victim");
        Open();
        Assert.True(File.Exists(victim));
    }

    [Fact]
    public void Where_no_copy_can_be_kept_the_shipped_file_serves_and_stays_as_it_is()
    {
        // A folder in the place of the copy: the tests may run as root, whom no permission stops.
        Directory.CreateDirectory(PathOf(_current));
        // With a file inside, the folder can't be removed by a plain delete either.
        File.WriteAllText(Path.Combine(PathOf(_current), "x"), "");
        using (var connection = new CatalogueFile("TestDB", Name).Open(null)!)
        {
            Assert.Equal("shipped", connection.ExecuteScalar<string>("SELECT value FROM t"));
            var ran = false;
            // The connection is on the shipped file here, so the transaction's body is not run at
            // all, and nothing is written.
            connection.RunInTransaction(() => ran = true);
            Assert.False(ran);
        }

        Assert.Equal("shipped", Open());
    }

    [Fact]
    public void A_copy_with_a_damaged_page_is_made_anew()
    {
        Open(change: "changed");
        using (var file = File.Open(PathOf(_current), FileMode.Open))
        {
            // SQLite's default page is 4096 bytes, so this wipes the second page, which holds the
            // rows of t. The header and the schema on the first stay whole, and only reading
            // further shows the damage.
            file.Position = 4096;
            file.Write(new byte[4096]);
        }

        Assert.Equal("shipped", Open());
    }

    /// <summary>
    /// An empty file, which SQLite takes for a new database; less than the 100 bytes of the header;
    /// the first page alone; and a second page that ends before 8192.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(50)]
    [InlineData(4096)]
    [InlineData(8000)]
    public void A_copy_that_was_cut_short_is_made_anew(int length)
    {
        Open(change: "changed");
        using (var file = File.Open(PathOf(_current), FileMode.Open))
            file.SetLength(length);
        Assert.Equal("shipped", Open());
    }

    [Fact]
    public void A_copy_without_what_the_program_needs_is_made_anew()
    {
        // Yields 0 for a copy whose value was changed, and fails with an error where the table is
        // missing. Both must lead to a fresh copy.
        const string Proof = "SELECT count(*) FROM t WHERE value = 'shipped'";
        Open(change: "gone");
        // The default proof, SELECT 1, holds for a copy with any content, so the changed one is
        // kept.
        Assert.Equal("gone", Open());
        Assert.Equal("shipped", Open(proof: Proof));
        using (var connection = new SQLiteConnection(PathOf(_current)))
            connection.Execute("DROP TABLE t");
        Assert.Equal("shipped", Open(proof: Proof));
    }

    [Fact]
    public void While_another_program_holds_the_copy_the_shipped_file_serves()
    {
        Open(change: "changed");
        using (var other = new SQLiteConnection(PathOf(_current)))
        {
            // The exclusive lock keeps others from reading the copy. That is no damage: the copy
            // must not be replaced, and its value is back once the lock is gone.
            other.Execute("BEGIN EXCLUSIVE");
            Assert.Equal("shipped", Open());
            other.Execute("COMMIT");
        }
        Assert.Equal("changed", Open());
    }

    [Fact]
    public void Without_a_shipped_database_one_line_names_it()
    {
        File.WriteAllText(_shipped, "no database at all, but long enough to hold the head of one if it were, and then some more");
        Assert.Null(Open());
        Assert.Contains(_shipped, Assert.Single(_errors));
        Assert.False(File.Exists(PathOf(_current)));

        File.Delete(_shipped);
        Assert.Null(Open());
        Assert.Contains("catalogs/" + Name, _errors[1]);
        Assert.Equal(2, _errors.Count);
    }

    private static string PathOf(string ending) => Path.Combine(Folders.Persistent, Name + ending);

    /// <summary>
    /// Returns the value from before the change, or null if no database could be opened. A change
    /// may be given only where one is expected to open.
    /// </summary>
    private static string? Open(string? change = null, string proof = "SELECT 1")
    {
        using var connection = new CatalogueFile("TestDB", Name, proof) { Patience = TimeSpan.FromMilliseconds(1) }.Open(null);
        var value = connection?.ExecuteScalar<string>("SELECT value FROM t");
        if (change != null)
            connection!.Execute("UPDATE t SET value = ?", change);
        return value;
    }

    private void Keep(LogLevel level, string text, string stack)
    {
        // The log is shared by the whole program, so only lines that begin with this test's owner
        // name or with the file report are kept.
        if (level == LogLevel.Error && (text.StartsWith("TestDB", StringComparison.Ordinal) || text.StartsWith("Missing Files", StringComparison.Ordinal)))
            _errors.Add(text);
    }
}
