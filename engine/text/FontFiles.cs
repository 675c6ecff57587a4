/*
 * Finds a font file by walking up from the program's folder: the nearest match wins, null when no
 * parent has it.
 */
namespace Ostrel;

internal static class FontFiles
{
    public static string? Locate(string name)
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        {
            var path = Path.Combine(folder.FullName, "artifacts", "content", "fonts", name + ".ttf");
            if (File.Exists(path))
                return path;
        }
        return null;
    }
}
