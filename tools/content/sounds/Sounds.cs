using System.Text;

namespace Ostrel.Content;

/// <summary>Makes the program's sounds: calm music, and for each kind of thing a few short signs that sound alike.</summary>
internal static class Sounds
{
    /// <summary>Category, its notes (steps of a pentatonic scale above 220 Hz), seconds, and how bright it sounds.</summary>
    private static readonly (string Category, int[] Notes, float Seconds, float Brightness)[] _signs =
    [
        ("Buttons", [10, 11, 12], 0.06f, 0.3f),
        ("Clicks", [12, 13, 14], 0.05f, 0.5f),
        ("Planets", [2, 4, 5, 7], 1.6f, 0.35f),
        ("Constellations", [5, 7, 8, 9, 10], 0.9f, 0.5f),
        ("DSO", [0, 2, 3, 5], 2.0f, 0.2f),
        ("Satellites", [10, 12, 13], 0.5f, 0.9f),
        ("ISS", [9, 11], 0.8f, 0.9f),
        ("Tiangong", [8, 10], 0.8f, 0.8f),
        ("Stars", [7, 9, 10, 12, 14], 1.2f, 0.4f),
    ];

    /// <summary>Roots of the chords of each track, in half tones above 110 Hz, and the chords' other notes above their root.</summary>
    private static readonly (int[] Roots, int[] Chord)[] _tracks =
    [
        ([0, 5, -3, 7, 0, 3, 5, -2], [7, 12, 16, 19]),
        ([2, -1, 4, 2, 7, 4, -3, 0], [7, 10, 14, 19]),
        ([-5, 0, 2, -3, -5, 4, 2, -1], [7, 12, 14, 21]),
    ];

    [Step("sounds", Writes = ["Sounds"])]
    private static void Make(StepFiles files)
    {
        var catalogue = new StringBuilder("{\n");
        Parallel.For(0, _tracks.Length, i =>
            files.Write($"Sounds/Background/Track{i + 1:00}.wav", Music.Play(_tracks[i].Roots, _tracks[i].Chord, seed: i + 1)));
        List(catalogue, "Background", [.. _tracks.Select((_, i) => $"Track{i + 1:00}")]);
        foreach (var (category, notes, seconds, brightness) in _signs)
        {
            for (var i = 0; i < notes.Length; i++)
                files.Write($"Sounds/{category}/{category}{i + 1}.wav", Music.Pluck(notes[i], seconds, brightness));
            List(catalogue, category, [.. notes.Select((_, i) => $"{category}{i + 1}")]);
        }
        files.Write("Sounds/Photo/Photo1.wav", Shutter.Click());
        List(catalogue, "Photo", ["Photo1"]);
        files.Write("Sounds/sounds.json", Encoding.UTF8.GetBytes(catalogue.ToString().TrimEnd(',', '\n') + "\n}\n"));
    }

    private static void List(StringBuilder catalogue, string category, string[] names) =>
        catalogue.Append($"  \"{category}\": [{string.Join(", ", names.Select(name => $"\"{name}\""))}],\n");
}
