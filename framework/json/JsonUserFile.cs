using System.Text;
using System.Text.Json.Nodes;

namespace Ostrel;

/// <summary>A <see cref="UserFile{T}"/> with entries in JSON. Of a damaged one, which is put aside, the entries that can be read live on.</summary>
/// <remarks>Belongs to one thread.</remarks>
public sealed class JsonUserFile<T> where T : class
{
    private readonly UserFile<T> _file;
    private T? _saved;

    /// <param name="path">Where it is.</param>
    /// <param name="read">Takes out what can be read, and says what can't, or null.</param>
    /// <param name="write">Makes JSON.</param>
    public JsonUserFile(string path, Func<JsonNode?, (T Content, string? Fault)> read, Func<T, string> write) =>
        _file = new(path, bytes =>
        {
            var (content, fault) = read(CutJson.Parse(Encoding.UTF8.GetString(bytes), out var cut));
            if ((cut ?? fault) is not { } what)
                return content;
            _saved = content;
            throw new InvalidDataException(what);
        }, content => Encoding.UTF8.GetBytes(write(content)));

    /// <summary>Null when there is none that could be read; the log says why.</summary>
    public T? Read()
    {
        _saved = null;
        if (_file.Read() is { } whole)
            return whole;

        // The next start would find nothing in its place.
        if (_saved is { } rest)
            _file.Change(now => now ?? rest);
        return _saved;
    }

    /// <inheritdoc cref="UserFile{T}.Change"/>
    public bool Change(Func<T?, T> change)
    {
        _saved = null;
        return _file.Change(now => change(now ?? _saved));
    }
}
