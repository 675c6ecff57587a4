namespace Ostrel.NoctovaPro;

/// <summary>Three small icons that say what it takes to see something: the eye, binoculars or a telescope.</summary>
internal static class VisibilityMarks
{
    private const string On = "ObjectCellIconOnColor";
    private const string Off = "ObjectCellIconOffColor";

    public static void Show(Sprite? eye, Sprite? binoculars, Sprite? telescope, (bool Eye, bool Binoculars, bool Telescope) visibility)
    {
        eye?.ColorTag = visibility.Eye ? On : Off;
        binoculars?.ColorTag = visibility.Binoculars ? On : Off;
        telescope?.ColorTag = visibility.Telescope ? On : Off;
    }
}
