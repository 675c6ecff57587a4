using System.Collections;

namespace Ostrel.SQLite;

/// <summary>Rows of one table. A query never changes: each step makes a new one, and each enumeration asks the database again.</summary>
public sealed class TableQuery<T> : IEnumerable<T> where T : class, new()
{
    private readonly SQLiteConnection _connection;
    private readonly string _conditions;
    private readonly string _order;
    private readonly object?[] _values;
    private readonly int? _limit;
    private readonly int _offset;

    internal TableQuery(SQLiteConnection connection, string conditions = "", object?[]? values = null, string order = "", int? limit = null, int offset = 0)
    {
        _connection = connection;
        _conditions = conditions;
        _values = values ?? [];
        _order = order;
        _limit = limit;
        _offset = offset;
    }

    /// <summary>Where a column has that value; further conditions must hold too.</summary>
    /// <param name="column">A name of ours, never one from outside.</param>
    /// <param name="value">What the column is compared with.</param>
    public TableQuery<T> Where(string column, object value) =>
        new(_connection, $"{(_conditions.Length == 0 ? " WHERE " : _conditions + " AND ")}{column} = ?",
            [.. _values, value is Enum ? Convert.ToInt32(value) : value], _order, _limit, _offset);

    /// <summary>By a column, after those named before.</summary>
    public TableQuery<T> OrderBy(string column) =>
        new(_connection, _conditions, _values, $"{(_order.Length == 0 ? " ORDER BY " : _order + ", ")}{column}", _limit, _offset);
    public TableQuery<T> OrderByDescending(string column) => OrderBy(column + " DESC");

    public TableQuery<T> Take(int n) => new(_connection, _conditions, _values, _order, n, _offset);
    public TableQuery<T> Skip(int n) => new(_connection, _conditions, _values, _order, _limit, n);

    /// <summary>Counted by the database.</summary>
    public int Count() => _connection.ExecuteScalar<int>($"SELECT count(*) FROM {RowMap<T>.Table}{_conditions}", _values);

    /// <exception cref="InvalidOperationException">There is no row.</exception>
    public T First() => FirstOrDefault() ?? throw new InvalidOperationException($"{RowMap<T>.Table} has no such row");
    public T? FirstOrDefault() => Take(1).ToList().FirstOrDefault();

    /// <exception cref="InvalidOperationException">There are fewer rows.</exception>
    public T ElementAt(int index) => Skip(index).First();

    public List<T> ToList() => _connection.Query<T>($"SELECT * FROM {RowMap<T>.Table}{_conditions}{_order} LIMIT {_limit ?? -1} OFFSET {_offset}", _values);
    public IEnumerator<T> GetEnumerator() => ToList().GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
