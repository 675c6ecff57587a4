using System.Globalization;

namespace Ostrel.Content;

/// <summary>A table in plain text: notes behind "#", a line of names, then rows. An empty field is unknown.</summary>
internal sealed class Sheet(string path)
{
    public IEnumerable<Row> Rows()
    {
        Dictionary<string, int>? columns = null;
        foreach (var line in File.ReadLines(path))
        {
            if (line.Length == 0 || line[0] == '#')
                continue;
            var fields = line.Split('\t');
            if (columns == null)
                columns = fields.Select((name, i) => (name, i)).ToDictionary(column => column.name, column => column.i);
            else
                yield return new Row(columns, fields);
        }
    }

    internal readonly struct Row(Dictionary<string, int> columns, string[] fields)
    {
        public string this[string column] => columns[column] is var i && i < fields.Length ? fields[i] : "";
        public bool Has(string column) => columns.ContainsKey(column);
        public string? Text(string column) => this[column] is { Length: > 0 } text ? text : null;
        public double? Number(string column) => this[column] is { Length: > 0 } text ? double.Parse(text, CultureInfo.InvariantCulture) : null;
        public int? Whole(string column) => this[column] is { Length: > 0 } text ? int.Parse(text, CultureInfo.InvariantCulture) : null;
    }
}
