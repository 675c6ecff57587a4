using System.Collections;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>
/// The sky camera alone: a ring for the horizon, a dot for each body, the brightest stars as points.
/// It is turned, flicked and zoomed like the sky itself.
/// </summary>
internal static class CameraDemo
{
    private const string Dots = "Dots of the sky";

    [Scene("Camera", "The sky's camera alone, to turn and zoom")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildOverSky("Camera", static room =>
    {
        new SceneObject("Selection").Add<SelectionScript>();
        room.AddPicture(Dots, new Color(0, 0, 0));
        var dots = new SceneObject("SkyDots") { Layer = Layer.Named(Dots) };
        dots.Add<Belongings>();
        dots.Add<SkyDots>();

        // Nobody shall begin with an empty corner of the sky.
        new InitialCoordinatesHelper().SetInitialCoordinates();
    });
}
