/*
 * Maps rows to objects and back by reflection that is done once for each T, in the static
 * constructor. For reading, Match pairs the columns of a result with properties by name, and Read
 * then fills a new object by ordinal. For writing, InsertSql has one placeholder per entry of
 * Columns, so values must be bound in the order of that list. A property of an unsupported type
 * fails the constructor, and with it any use of the map for that T.
 */
using System.Reflection;
using Microsoft.Data.Sqlite;

namespace Ostrel.SQLite;

/// <summary>How a record meets its table: each column is a property of the same name, the first letter small or not.</summary>
internal static class RowMap<T> where T : class, new()
{
    /// <summary>
    /// Looks names up regardless of case. Two properties whose column names differ only in case
    /// would make ToDictionary throw.
    /// </summary>
    private static readonly Dictionary<string, IColumn> _byName;

    static RowMap()
    {
        Table = typeof(T).GetCustomAttribute<TableAttribute>()?.Name ?? typeof(T).Name;
        // Properties without a setter are left out, since a stored value couldn't be put into
        // them.
        Columns = [.. typeof(T).GetProperties(BindingFlags.Instance | BindingFlags.Public)
            .Where(property => property.CanWrite && property.GetCustomAttribute<NoColumnAttribute>(inherit: false) == null).Select(ColumnOf)];
        // The first marked column wins; null if none is marked.
        Key = Columns.FirstOrDefault(column => column.IsKey);
        _byName = Columns.ToDictionary(column => column.Name, StringComparer.OrdinalIgnoreCase);
        var names = string.Join(", ", Columns.Select(column => column.Name));
        // Names and placeholders come from the same list and so agree: columns id and name give
        // "(id, name) VALUES (?, ?)".
        InsertSql = $"INTO {Table} ({names}) VALUES ({string.Join(", ", Columns.Select(_ => "?"))})";
    }

    /// <summary>
    /// Hides the property's type, so that columns of different types fit into one list.
    /// </summary>
    public interface IColumn
    {
        string Name { get; }
        bool IsKey { get; }
        void Read(T row, StoredRow stored, int ordinal);
        object? Value(T row);
    }

    public static string Table { get; }
    public static IReadOnlyList<IColumn> Columns { get; }
    public static IColumn? Key { get; }

    /// <summary>Behind INSERT, and OR REPLACE if wanted.</summary>
    public static string InsertSql { get; }

    /// <summary>A column without a property is passed over, a property without a column keeps its value.</summary>
    public static T Read(StoredRow stored, IColumn?[] columns)
    {
        // A stored NULL is skipped like an unknown column, so the property keeps what the
        // constructor of T gave it.
        var row = new T();
        for (var i = 0; i < columns.Length; i++)
            if (columns[i] is { } column && !stored.IsNull(i))
                column.Read(row, stored, i);
        return row;
    }

    /// <summary>
    /// Done once for a result, this spares Read a search by name in each row. The array follows the
    /// result's columns, with null where no property fits.
    /// </summary>
    public static IColumn?[] Match(SqliteDataReader reader)
    {
        var columns = new IColumn?[reader.FieldCount];
        for (var i = 0; i < columns.Length; i++)
            columns[i] = _byName.GetValueOrDefault(reader.GetName(i));
        return columns;
    }

    /// <summary>
    /// The readers needn't deal with NULL, even for optional types, because Read on the map filters
    /// it out before.
    /// </summary>
    private static IColumn ColumnOf(PropertyInfo property)
    {
        var type = property.PropertyType;
        if (type == typeof(int))
            return Make<int>(static (stored, i) => (int)stored.Whole(i));
        if (type == typeof(int?))
            return Make<int?>(static (stored, i) => (int)stored.Whole(i));
        if (type == typeof(double))
            return Make<double>(static (stored, i) => stored.Number(i));
        if (type == typeof(double?))
            return Make<double?>(static (stored, i) => stored.Number(i));
        if (type == typeof(float))
            return Make<float>(static (stored, i) => (float)stored.Number(i));
        if (type == typeof(string))
            return Make<string?>(static (stored, i) => stored.Text(i));
        if (type == typeof(bool))
            return Make<bool>(static (stored, i) => stored.Whole(i) != 0, static value => value ? 1 : 0);
        // Three outcomes are written: null as null, true as 1, false as 0.
        if (type == typeof(bool?))
            return Make<bool?>(static (stored, i) => stored.Whole(i) != 0, static value => value is { } truth ? truth ? 1 : 0 : null);

        // An optional member that a stored number doesn't name is none.
        var member = Nullable.GetUnderlyingType(type);
        if (!(member ?? type).IsEnum)
            throw new NotSupportedException($"No column can hold {typeof(T).Name}.{property.Name}");
        // The enum's type is known only at run time, so the generic class is closed by reflection.
        // It takes the bare enum, and the flag tells whether the property is nullable.
        return (IColumn)Activator.CreateInstance(typeof(EnumColumn<>).MakeGenericType(typeof(T), member ?? type), property, member != null)!;

        // Without a converter the value is passed on as it is; an empty int? is boxed as null.
        Column<V> Make<V>(Func<StoredRow, int, V> read, Func<V, object?>? value = null) => new(property, read, value ?? (static stored => stored));
    }

    /// <summary>
    /// The attribute's name goes first. Otherwise a type with a TableAttribute gets a small first
    /// letter, NoradId becoming noradId, and other types keep the property's name.
    /// </summary>
    private static string NameOf(PropertyInfo property) => property.GetCustomAttribute<ColumnAttribute>()?.Name
        ?? (typeof(T).IsDefined(typeof(TableAttribute)) ? char.ToLowerInvariant(property.Name[0]) + property.Name[1..] : property.Name);

    private static bool IsKeyOf(PropertyInfo property) => property.IsDefined(typeof(PrimaryKeyAttribute));

    /// <summary>
    /// The accessors become delegates once, so that rows are read and written without reflection.
    /// The property needs a getter as well as a setter.
    /// </summary>
    private sealed class Column<V>(PropertyInfo property, Func<StoredRow, int, V> read, Func<V, object?> value) : IColumn
    {
        private readonly Action<T, V> _set = property.SetMethod!.CreateDelegate<Action<T, V>>();
        private readonly Func<T, V> _get = property.GetMethod!.CreateDelegate<Func<T, V>>();

        public string Name { get; } = NameOf(property);
        public bool IsKey { get; } = IsKeyOf(property);
        public void Read(T row, StoredRow stored, int ordinal) => _set(row, read(stored, ordinal));
        public object? Value(T row) => value(_get(row));
    }

    private sealed class EnumColumn<E>(PropertyInfo property, bool optional) : IColumn where E : struct, Enum
    {
        /// <summary>
        /// Just one of the two setters is made, depending on whether the property is nullable; Read
        /// calls whichever exists.
        /// </summary>
        private readonly Action<T, E>? _set = optional ? null : property.SetMethod!.CreateDelegate<Action<T, E>>();
        private readonly Action<T, E?>? _setOptional = optional ? property.SetMethod!.CreateDelegate<Action<T, E?>>() : null;

        public string Name { get; } = NameOf(property);
        public bool IsKey => false;

        public void Read(T row, StoredRow stored, int ordinal)
        {
            // ToObject accepts numbers that no member has. A plain property keeps such a value, a
            // nullable one is set to null.
            var value = (E)Enum.ToObject(typeof(E), (int)stored.Whole(ordinal));
            _set?.Invoke(row, value);
            _setOptional?.Invoke(row, Enum.IsDefined(value) ? value : null);
        }

        /// <summary>
        /// A nullable enum without a value is boxed as null, so it is stored as NULL; others are
        /// stored as their number.
        /// </summary>
        public object? Value(T row) => property.GetValue(row) is { } value ? Convert.ToInt32(value) : null;
    }
}
