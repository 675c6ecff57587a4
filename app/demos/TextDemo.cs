/*
 * Shows sample texts in several fonts, sizes and colours side by side. Fill makes them through
 * Put, which notes two places for each, one for a wide and one for a tall window. The callback
 * given to AddPlacing then sets the positions from the middle and the size it receives; Put itself
 * sets none.
 */
using System.Collections;
using System.Numerics;

namespace Ostrel;

/// <summary>One planet in eight scripts, the signs of Sun, Moon and planets, and what mixed texts look like.</summary>
internal static class TextDemo
{
    private const string Page = "Text";

    // Places count from the upper left corner of such an area, which stands in the middle of the room.
    private static readonly Vector2 _wide = new(1280, 748), _tall = new(500, 848);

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

    [Scene(Page, "Eight scripts, signs of planets, mixed texts")]
    private static IEnumerator Build(Scene scene) => SampleRoom.Build(Page, Fill);

    private static void Fill(SampleRoom room)
    {
        var places = new List<(SceneObject Text, Vector2 Wide, Vector2 Tall)>();
        room.AddPicture(Page, new Color(0.02f, 0.05f, 0.16f));
        for (var i = 0; i < _scripts.Length; i++)
        {
            var (script, word, font) = _scripts[i];
            // Rows are 64 apart in a wide window and 52 in a tall one: the last, i = 7, starts at
            // 478 or 374. The smaller words are set lower to sit by the large one.
            var (wide, tall) = (30 + (i * 64), 10 + (i * 52));
            Put(script, 14, _dim, new(40, wide + 18), new(300, tall));
            Put(word, 40, _bright, new(210, wide), new(16, tall), font);
            Put(word, 16, _bright, new(500, wide + 18), new(300, tall + 20), font);
            Put(word, 10, _bright, new(630, wide + 22), new(430, tall + 24), font);
        }

        for (var i = 0; i < _bodies.Length; i++)
        {
            // Saturn, i = 7, gets column 1 and row 2. A wide window puts its sign at (1020, 158);
            // a tall one swaps the two directions, so that five signs stand side by side, and puts
            // it at (210, 676).
            var (column, row) = Math.DivRem(i, 5);
            Put(_bodies[i].Sign, 40, new Color(1, 0.85f, 0.5f), new(800 + (column * 220), 30 + (row * 64)), new(16 + (row * 97), 606 + (column * 70)));
            Put(_bodies[i].Name, 18, _bright, new(860 + (column * 220), 44 + (row * 64)), new(16 + (row * 97), 650 + (column * 70)));
        }

        Put("In Arabic, Mars is called المريخ (4th planet).", 18, _bright, new(800, 370), new(16, 754));
        Put("<b>Bold</b>, <i>italic</i>, <size=26>large</size> and <color=#FF8060>coloured</color>;\n1 < 2, and <u>this</u> is no tag.",
            18, _bright, new(800, 410), new(16, 786));
        string[] languages = ["ja", "ko", "zh_CN", "zh_TW"];
        for (var i = 0; i < languages.Length; i++)
        {
            // One code point for the four languages, so the font alone decides which form of the
            // sign appears.
            Put("骨", 100, _bright, new(210 + (i * 140), 570), new(16 + (i * 120), 454), "main+" + languages[i]);
            Put(languages[i], 14, _dim, new(210 + (i * 140), 700), new(16 + (i * 120), 582));
        }

        Put("One sign,\nfour languages", 14, _dim, new(40, 620), new(16, 424));
        room.AddPlacing((middle, size) =>
        {
            foreach (var (text, wide, tall) in places)
            {
                var place = size.X > size.Y ? wide : tall;
                // Places count downwards and the scene upwards, hence the minus.
                text.LocalPosition = new(middle.X + place.X, middle.Y - place.Y, 0);
            }
        });

        void Put(string text, int size, Color color, Vector2 wide, Vector2 tall, string font = "main")
        {
            var mesh = new SceneObject(text) { Layer = Layer.Named(Page) }.Add<TextMesh>();
            (mesh.Text, mesh.Style, mesh.Color) = (text, new TextStyle(Font.Find(font), size, Rich: true), color);
            // Stored from the middle of the area: the first label, at (40, 48) when wide, becomes
            // (-600, -326) and so stands 326 above the middle.
            places.Add((mesh.SceneObject, wide - (_wide / 2), tall - (_tall / 2)));
        }
    }
}
