namespace Ostrel.Content;

/// <summary>Places the faces that text is drawn with, under the names that the program looks for.</summary>
internal static class Fonts
{
    private const string Publisher = "@expo-google-fonts/";

    /// <summary>Package, its file without the ending, our name. The last four draw the same Chinese signs in different ways.</summary>
    private static readonly (string Package, string File, string Name)[] _faces =
    [
        ("noto-sans", "400Regular/NotoSans_400Regular", "main"),
        ("noto-sans", "700Bold/NotoSans_700Bold", "main-bold"),
        ("noto-sans", "400Regular_Italic/NotoSans_400Regular_Italic", "main-italic"),
        ("noto-sans", "700Bold_Italic/NotoSans_700Bold_Italic", "main-bold-italic"),
        ("noto-sans-symbols", "400Regular/NotoSansSymbols_400Regular", "symbols"),
        ("noto-sans-symbols", "700Bold/NotoSansSymbols_700Bold", "symbols-bold"),
        ("noto-sans-symbols-2", "400Regular/NotoSansSymbols2_400Regular", "symbols-2"),
        ("noto-sans-arabic", "400Regular/NotoSansArabic_400Regular", "arabic"),
        ("noto-sans-arabic", "700Bold/NotoSansArabic_700Bold", "arabic-bold"),
        ("noto-sans-jp", "400Regular/NotoSansJP_400Regular", "ja"),
        ("noto-sans-jp", "700Bold/NotoSansJP_700Bold", "ja-bold"),
        ("noto-sans-kr", "400Regular/NotoSansKR_400Regular", "ko"),
        ("noto-sans-kr", "700Bold/NotoSansKR_700Bold", "ko-bold"),
        ("noto-sans-sc", "400Regular/NotoSansSC_400Regular", "zh_CN"),
        ("noto-sans-sc", "700Bold/NotoSansSC_700Bold", "zh_CN-bold"),
        ("noto-sans-tc", "400Regular/NotoSansTC_400Regular", "zh_TW"),
        ("noto-sans-tc", "700Bold/NotoSansTC_700Bold", "zh_TW-bold"),
    ];

    [Step("fonts", Writes = ["fonts"], Packages =
    [
        Publisher + "noto-sans", Publisher + "noto-sans-symbols", Publisher + "noto-sans-symbols-2", Publisher + "noto-sans-arabic",
        Publisher + "noto-sans-jp", Publisher + "noto-sans-kr", Publisher + "noto-sans-sc", Publisher + "noto-sans-tc",
    ])]
    private static void Place(StepFiles files)
    {
        foreach (var (package, file, name) in _faces)
            File.Copy(Path.Combine(files.Package(Publisher + package), file + ".ttf"), files.Write($"fonts/{name}.ttf"));
    }
}
