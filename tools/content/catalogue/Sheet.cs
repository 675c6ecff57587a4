using System.Globalization;

namespace Ostrel.Content;

/// <summary>A table in plain text: notes behind "#", a line of names, then rows. An empty field is unknown.</summary>
/// <remarks>What a step can't read ends it with file, line and column.</remarks>
internal sealed class Sheet(string path)
{
    public IEnumerable<Row> Rows()
    {
        Dictionary<string, int>? columns = null;
        foreach (var (i, line) in File.ReadLines(path).Index())
        {
            if (line.Length == 0 || line[0] == '#')
                continue;
            var fields = line.Split('\t');
            if (fields.Length == 1)
                throw new StepException($"{Place(path, i + 1)}: its fields should be parted by tabs");
            if (columns == null)
                columns = fields.Select((name, i) => (name, i)).ToDictionary(column => column.name, column => column.i);
            else
                yield return new Row(path, i + 1, columns, fields);
        }
    }

    private static string Place(string path, int line) => $"{Path.GetRelativePath(Places.Root, path)}, line {line}";

    internal readonly struct Row(string path, int line, Dictionary<string, int> columns, string[] fields)
    {
        public string this[string column] => columns[column] is var i && i < fields.Length ? fields[i] : "";
        public bool Has(string column) => columns.ContainsKey(column);
        public string? Text(string column) => this[column] is { Length: > 0 } text ? text : null;
        public double? Number(string column) => Text(column) == null ? null : NeededNumber(column);
        public int? Whole(string column) => Text(column) == null ? null : NeededWhole(column);

        public double NeededNumber(string column) =>
            double.TryParse(this[column], CultureInfo.InvariantCulture, out var number) ? number : throw Wrong(column, "a number");

        public int NeededWhole(string column) =>
            int.TryParse(this[column], CultureInfo.InvariantCulture, out var number) ? number : throw Wrong(column, "a whole number");

        /// <summary>What a word stands for.</summary>
        public T One<T>(string column, IReadOnlyDictionary<string, T> of) =>
            of.TryGetValue(this[column], out var one) ? one : throw Wrong(column, "one of " + string.Join(", ", of.Keys));

        public StepException Wrong(string column, string expected) =>
            new($"{Place(path, line)}: {column} is \"{this[column]}\" and should be {expected}");
    }
}
