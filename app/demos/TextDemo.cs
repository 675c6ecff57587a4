using System.Collections;
using System.Numerics;

namespace Ostrel;

/// <summary>One planet in eight scripts, the signs of Sun, Moon and planets, and what mixed texts look like.</summary>
internal static class TextDemo
{
    // Lengths count from the upper left corner of this area, which stands in the middle of the window.
    private const int Width = 1280, Height = 800;

    private static readonly Color _bright = new(1, 1, 1), _dim = new(0.6f, 0.7f, 0.85f);

    private static readonly (string Script, string Word, string Font)[] _scripts =
    [
        ("Latin", "Mars", "main"),
        ("Greek", "Άρης", "main"),
        ("Cyrillic", "Марс", "main"),
        ("Arabic", "المريخ", "main"),
        ("Japanese", "火星 (かせい)", "main+ja"),
        ("Korean", "화성", "main+ko"),
        ("Chinese, simplified", "火星 战神", "main+zh_CN"),
        ("Chinese, traditional", "火星 戰神", "main+zh_TW"),
    ];

    private static readonly (string Sign, string Name)[] _bodies =
    [
        ("☉", "Sun"), ("☽", "Moon"), ("☿", "Mercury"), ("♀", "Venus"), ("♁", "Earth"),
        ("♂", "Mars"), ("♃", "Jupiter"), ("♄", "Saturn"), ("♅", "Uranus"), ("♆", "Neptune"),
    ];

    [Scene("Text")]
    private static IEnumerator Build(Scene scene)
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Layers.Add(Layer.Named("Text"));
        camera.Background = new Color(0.02f, 0.05f, 0.16f);
        camera.SceneObject.Add<PixelView>();

        for (var i = 0; i < _scripts.Length; i++)
        {
            var (script, word, font) = _scripts[i];
            var y = 30 + (i * 64);
            Put(40, y + 18, script, 14, _dim);
            Put(210, y, word, 40, _bright, font);
            Put(500, y + 18, word, 16, _bright, font);
            Put(630, y + 22, word, 10, _bright, font);
        }
        for (var i = 0; i < _bodies.Length; i++)
        {
            var (column, row) = Math.DivRem(i, 5);
            Put(800 + (column * 220), 30 + (row * 64), _bodies[i].Sign, 40, new Color(1, 0.85f, 0.5f));
            Put(860 + (column * 220), 44 + (row * 64), _bodies[i].Name, 18, _bright);
        }
        yield return null;

        Put(800, 370, "In Arabic, Mars is called المريخ (4th planet).", 18, _bright);
        Put(800, 410, "<b>Bold</b>, <i>italic</i>, <size=26>large</size> and <color=#FF8060>coloured</color>;\n1 < 2, and <u>this</u> is no tag.", 18, _bright);
        string[] languages = ["ja", "ko", "zh_CN", "zh_TW"];
        for (var i = 0; i < languages.Length; i++)
        {
            Put(210 + (i * 140), 570, "骨", 100, _bright, "main+" + languages[i]);
            Put(210 + (i * 140), 700, languages[i], 14, _dim);
        }
        Put(40, 620, "One sign,\nfour languages", 14, _dim);
    }

    private static void Put(int x, int y, string text, int size, Color color, string font = "main")
    {
        var place = new SceneObject(text) { LocalPosition = new Vector3(x - (Width / 2), (Height / 2) - y, 0), Layer = Layer.Named("Text") };
        var mesh = place.Add<TextMesh>();
        mesh.Text = text;
        mesh.Style = new TextStyle(Font.Find(font), size, Rich: true);
        mesh.Color = color;
    }
}
