using System.Collections;

namespace Ostrel.SQLite;

/// <summary>Rows of one table. A query never changes: each step makes a new one, and each enumeration asks the database again.</summary>
public sealed class TableQuery<T> : IEnumerable<T> where T : class, new()
{
    private readonly SQLiteConnection _connection;
    private readonly string _conditions;
    private readonly object?[] _values;
    private readonly int? _limit;
    private readonly int _offset;

    internal TableQuery(SQLiteConnection connection, string conditions, object?[] values, int? limit, int offset) =>
        (_connection, _conditions, _values, _limit, _offset) = (connection, conditions, values, limit, offset);

    /// <summary>Where a column has that value; further conditions must hold too.</summary>
    /// <param name="column">A name of ours, never one from outside.</param>
    /// <param name="value">What the column is compared with.</param>
    public TableQuery<T> Where(string column, object value) =>
        new(_connection, $"{(_conditions.Length == 0 ? " WHERE " : _conditions + " AND ")}{column} = ?", [.. _values, value is Enum ? Convert.ToInt32(value) : value], _limit, _offset);

    public TableQuery<T> Take(int n) => new(_connection, _conditions, _values, n, _offset);
    public TableQuery<T> Skip(int n) => new(_connection, _conditions, _values, _limit, n);

    /// <summary>Counted by the database.</summary>
    public int Count() => _connection.ExecuteScalar<int>($"SELECT count(*) FROM {RowMap<T>.Table}{_conditions}", _values);

    public List<T> ToList() => _connection.Query<T>($"SELECT * FROM {RowMap<T>.Table}{_conditions} LIMIT {_limit ?? -1} OFFSET {_offset}", _values);
    public IEnumerator<T> GetEnumerator() => ToList().GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
