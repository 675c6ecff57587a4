/*
 * Builds a zip file in memory from names and texts, for tests that need one.
 */
using System.IO.Compression;
using System.Text;

namespace Ostrel.Tests;

internal static class Archive
{
    public static byte[] Of(params (string Name, string Text)[] files)
    {
        var bytes = new MemoryStream();
        using (var archive = new ZipArchive(bytes, ZipArchiveMode.Create))
            foreach (var (name, text) in files)
            {
                using var entry = archive.CreateEntry(name).Open();
                entry.Write(Encoding.UTF8.GetBytes(text));
            }
        // The archive writes its directory when disposed, so the bytes are complete only here.
        return bytes.ToArray();
    }
}
