/*
 * Turns a tree of JSON nodes into bytes and back. The private methods mirror each other: Write
 * puts a tag byte and its content, calling itself for items and members, and Read takes the tag
 * and then just what Write put behind it. A change to one needs the same change in the other, and
 * bytes kept from before may then no longer fit.
 */
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Ostrel;

/// <summary>JSON nodes in bytes, as caches keep them: a sign for the kind, then the content; counts come first.</summary>
public static class BinaryJson
{
    /// <summary>
    /// The root is level 0, so level 64 is still read and 65 throws; damaged bytes can't drive the
    /// recursion until the stack overflows.
    /// </summary>
    private const int DeepestLevel = 64;

    /// <summary>
    /// These numbers stand in the bytes, so a new kind belongs at the end. [true] becomes 1, then
    /// the count as 1 0 0 0, then 6 1.
    /// </summary>
    private enum Tag : byte { Array = 1, Object, Text, Number, Null, Truth }

    public static byte[] Write(JsonNode? node)
    {
        using var stream = new MemoryStream();
        using (var writer = new BinaryWriter(stream))
            Write(writer, node);
        return stream.ToArray();
    }

    /// <exception cref="IOException">The bytes are damaged.</exception>
    public static JsonNode? Read(byte[] bytes)
    {
        using var reader = new BinaryReader(new MemoryStream(bytes));
        // Bytes that end too early throw EndOfStreamException, which is an IOException already and
        // passes through.
        try
        {
            return Read(reader, 0);
        }
        catch (Exception e) when (e is FormatException or ArgumentException)
        {
            throw new IOException(e.Message, e);
        }
    }

    private static void Write(BinaryWriter writer, JsonNode? node)
    {
        switch (node)
        {
            case null:
                writer.Write((byte)Tag.Null);
                break;
            case JsonArray list:
                writer.Write((byte)Tag.Array);
                writer.Write(list.Count);
                foreach (var item in list)
                    Write(writer, item);
                break;
            case JsonObject map:
                writer.Write((byte)Tag.Object);
                writer.Write(map.Count);
                foreach (var (name, member) in map)
                {
                    writer.Write(name);
                    Write(writer, member);
                }
                break;
            case var _ when node.GetValueKind() is JsonValueKind.True or JsonValueKind.False:
                writer.Write((byte)Tag.Truth);
                writer.Write(node.GetValueKind() == JsonValueKind.True);
                break;
            case var _ when JsonHelper.ParseString(node) is { } text:
                writer.Write((byte)Tag.Text);
                writer.Write(text);
                break;
            default:
                writer.Write((byte)Tag.Number);
                // Numbers are kept as doubles: whole ones beyond 2^53 may come back rounded, and
                // one that isn't finite, such as 1e400, becomes 0.
                writer.Write(JsonHelper.ParseDouble(node) ?? 0);
                break;
        }
    }

    private static JsonNode? Read(BinaryReader reader, int level)
    {
        if (level > DeepestLevel)
            throw new IOException("nodes lie too deep");
        switch ((Tag)reader.ReadByte())
        {
            case Tag.Array:
                var list = new JsonArray();
                for (var i = reader.ReadInt32(); i > 0; i--)
                    list.Add(Read(reader, level + 1));
                return list;
            case Tag.Object:
                var map = new JsonObject();
                // The index is evaluated before the right side, so the name is read before the
                // value, as Write put them. A name that comes twice keeps its last value.
                for (var i = reader.ReadInt32(); i > 0; i--)
                    map[reader.ReadString()] = Read(reader, level + 1);
                return map;
            case Tag.Text:
                return JsonValue.Create(reader.ReadString());
            case Tag.Number:
                return JsonValue.Create(reader.ReadDouble());
            case Tag.Null:
                return null;
            case Tag.Truth:
                return JsonValue.Create(reader.ReadBoolean());
            default:
                throw new IOException("unknown kind of node");
        }
    }
}
