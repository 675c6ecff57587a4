using System.Diagnostics;
using Microsoft.Data.Sqlite;
using Ostrel.SQLite;
using Xunit;

namespace Ostrel.Tests;

public sealed class SQLiteTests : IDisposable
{
    private readonly string _path = Path.GetTempFileName();
    private readonly SQLiteConnection _db;

    public SQLiteTests()
    {
        _db = new SQLiteConnection(_path);
        _db.Execute("CREATE TABLE Animal (id INTEGER PRIMARY KEY, name TEXT UNIQUE, legs INTEGER, isTame INTEGER, unknown TEXT)");
        string[] names = ["ant", "bee", "cat", "dog"];
        for (var i = 0; i < names.Length; i++)
            _db.Insert(new Animal { Id = i + 1, Name = names[i], Legs = i < 2 ? 6 : 4, IsTame = i < 3 ? i == 2 : null });
    }

    public void Dispose()
    {
        _db.Dispose();
        File.Delete(_path);
    }

    [Fact]
    public void Each_step_of_a_query_is_a_query_of_its_own()
    {
        var all = _db.Table<Animal>();
        var six = all.Where("legs", 6);
        Assert.Equal((4, 2, 1, "bee"), (all.Count(), six.Count(), six.Where("name", "bee").Count(), six.Where("name", "bee").First().Name));
        Assert.Equal("dog cat", Names(all.OrderBy("legs").OrderByDescending("name").Take(3).Take(2)));
        Assert.Equal("cat dog", Names(all.Skip(2)));
        Assert.Equal("ant", all.ElementAt(0).Name);
        Assert.Null(six.Where("name", "cat").FirstOrDefault());
        Assert.Throws<InvalidOperationException>(() => six.Where("name", "cat").First());
        Assert.Throws<InvalidOperationException>(() => all.ElementAt(all.Count()));
    }

    [Fact]
    public void Rows_are_found_changed_and_replaced_by_their_key()
    {
        Assert.Equal((null, true, false), (_db.Get<Animal>(4).IsTame, _db.Find<Animal>(3)!.IsTame, _db.Find<Animal>(1)!.IsTame));
        Assert.Null(_db.Find<Animal>(9));
        Assert.Throws<InvalidOperationException>(() => _db.Get<Animal>(9));
        Assert.Equal((1, 0), (_db.Update(new Animal { Id = 1, Name = "'; --" }), _db.Update(new Animal { Id = 9, Name = "eel" })));
        Assert.Equal("'; --", _db.Get<Animal>(1).Name);

        // It collides with two rows: by the key and by the name.
        _db.InsertOrReplace(new Animal { Id = 2, Name = "cat" });
        Assert.Equal("'; -- cat dog", Names(_db.Table<Animal>()));
        Assert.Equal((1, 0), (_db.Delete<Animal>(4), _db.Delete<Animal>(4)));
    }

    [Fact]
    public void A_file_that_cant_answer_is_told_of_once()
    {
        var lines = new List<string>();
        void Keep(LogLevel level, string line, string stack) => lines.Add(line);
        Log.Written += Keep;
        Assert.Equal("bee", _db.Try(static db => db.Find<Animal>(2))?.Name);
        _db.Execute("DROP TABLE Animal");
        Assert.Null(_db.Try(static db => db.Find<Animal>(2)) ?? _db.Try(static db => db.Find<Animal>(3)));
        Log.Written -= Keep;
        Assert.Contains(_path, Assert.Single(lines), StringComparison.Ordinal);
    }

    [Fact]
    public void Work_inside_goes_with_the_outer_transaction()
    {
        Assert.Throws<TimeoutException>(() => _db.RunInTransaction(() =>
        {
            _db.RunInTransaction(() => _db.Delete<Animal>(1));
            throw new TimeoutException();
        }));
        Assert.Equal((4, false), (_db.Table<Animal>().Count(), _db.IsInTransaction));
        _db.RunInTransaction(() => _db.RunInTransaction(() => _db.Delete<Animal>(1)));
        using var other = new SQLiteConnection(_path);
        Assert.Equal(3, other.Table<Animal>().Count());
    }

    [Fact]
    public void A_file_that_another_holds_is_waited_for_a_moment_only()
    {
        using var other = new SQLiteConnection(_path);
        _db.RunInTransaction(() =>
        {
            _db.Delete<Animal>(1);
            var watch = Stopwatch.StartNew();
            Assert.Throws<SqliteException>(() => other.Delete<Animal>(2));
            // By itself the package waits for half a minute.
            Assert.InRange(watch.Elapsed.TotalSeconds, 0.08, 25);
        });
    }

    [Fact]
    public async Task Threads_may_share_a_connection()
    {
        await Task.WhenAll(Enumerable.Range(0, 8).Select(thread => Task.Run(() =>
        {
            for (var i = 0; i < 50; i++)
            {
                var id = 100 + (thread * 50) + i;
                _db.RunInTransaction(() => _db.Insert(new Animal { Id = id, Name = "n" + id }));
                Assert.Equal("n" + id, _db.Get<Animal>(id).Name);
            }
        }, TestContext.Current.CancellationToken)));
        Assert.Equal(404, _db.Table<Animal>().Count());
    }

    private static string Names(IEnumerable<Animal> animals) => string.Join(' ', animals.Select(animal => animal.Name));

    private sealed class Animal
    {
        [PrimaryKey]
        public int Id { get; set; }
        public string? Name { get; set; }
        public int Legs { get; set; }
        public bool? IsTame { get; set; }
    }
}
