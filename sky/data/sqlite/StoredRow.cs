using System.Runtime.InteropServices;
using System.Text;

namespace Ostrel.SQLite;

/// <summary>
/// The row on which a running statement stands. Asked directly, since a catalogue has half a million values and the package checks each of them twice.
/// </summary>
internal readonly unsafe partial struct StoredRow(nint statement)
{
    private const string Library = "e_sqlite3";
    private const int Null = 5;

    public bool IsNull(int column) => TypeOf(statement, column) == Null;
    public long Whole(int column) => WholeOf(statement, column);
    public double Number(int column) => NumberOf(statement, column);

    public string Text(int column)
    {
        // In this order: the first call may convert the value, and only then its length is known.
        var text = TextOf(statement, column);
        return Encoding.UTF8.GetString(text, LengthOf(statement, column));
    }

    [LibraryImport(Library, EntryPoint = "sqlite3_column_type"), SuppressGCTransition]
    private static partial int TypeOf(nint statement, int column);

    [LibraryImport(Library, EntryPoint = "sqlite3_column_int64"), SuppressGCTransition]
    private static partial long WholeOf(nint statement, int column);

    [LibraryImport(Library, EntryPoint = "sqlite3_column_double"), SuppressGCTransition]
    private static partial double NumberOf(nint statement, int column);

    [LibraryImport(Library, EntryPoint = "sqlite3_column_text")]
    private static partial byte* TextOf(nint statement, int column);

    [LibraryImport(Library, EntryPoint = "sqlite3_column_bytes"), SuppressGCTransition]
    private static partial int LengthOf(nint statement, int column);
}
