using System.Diagnostics;
using System.Runtime.CompilerServices;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Faces are opened once in a program's life, so a child process finds the damaged one.</summary>
public class DamagedFontTests
{
    private const string Variable = "TAVORO_TEST_FONTS";

    [Fact]
    public void A_cut_font_is_named_once_and_the_others_serve()
    {
        Assert.SkipUnless(Folders.Locate("fonts/main.ttf") != null, "There are no fonts yet.");
        var root = Directory.CreateTempSubdirectory("tavoro-").FullName;
        try
        {
            Directory.CreateDirectory(Path.Combine(root, "content"));
            var fonts = Directory.CreateDirectory(Path.Combine(root, "artifacts", "content", "fonts")).FullName;
            foreach (var file in Directory.GetFiles(Path.Combine(Folders.BuiltContent, "fonts")))
                File.CreateSymbolicLink(Path.Combine(fonts, Path.GetFileName(file)), file);
            var main = Path.Combine(fonts, "main.ttf");
            File.Delete(main);
            var whole = File.ReadAllBytes(Path.Combine(Folders.BuiltContent, "fonts", "main.ttf"));
            File.WriteAllBytes(main, whole[..(whole.Length / 2)]);

            var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true, RedirectStandardError = true };
            start.Environment[Variable] = root;
            using var child = Process.Start(start)!;
            var lines = child.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries);
            Assert.Equal(2, lines.Length);
            Assert.StartsWith("Error: The font fonts/main.ttf is missing or damaged", lines[0]);
            Assert.Equal("drawn", lines[1]);
        }
        finally
        {
            Directory.Delete(root, true);
        }
    }

#pragma warning disable CA2255 // Before the tests' own entry point is the only place from which this program can become another.
    [ModuleInitializer]
#pragma warning restore CA2255
    internal static void Run()
    {
        if (Environment.GetEnvironmentVariable(Variable) is not { Length: > 0 } root)
            return;
        AppContext.SetData("APP_CONTEXT_BASE_DIRECTORY", root);
        Log.Written += (level, line, _) => Console.Out.Write($"{level}: {line}\n");
        var font = Font.Find("main");
        var layout = TextLayout.Of("Jupiter", new TextStyle(font, 16));
        Console.Out.Write("Jupiter".All(letter => font.FaceFor(letter, FontFace.Normal) != null) && layout.Size.X > 20 ? "drawn\n" : "empty\n");
        Environment.Exit(0);
    }
}
