/*
 * Puts a View in the middle of a sample room, with three buttons that switch the controller,
 * switch the camera and speak a sentence. View starts the compass and makes its text and picture
 * when created; in each frame it updates the compass, shows a new camera frame if there is one,
 * and rewrites the list of devices at most four times a second. The camera button, OnUpdate and
 * OnDestroy share _feed, which is null while no camera runs.
 */
using System.Collections;
using Ostrel.Orvid;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>What this machine has of sensors, cameras and voices, and whether they work: for whoever has the hardware.</summary>
internal static class DevicesDemo
{
    [Scene("Devices", "Sensors, cameras and voices of this machine")]
    private static IEnumerator Build(Scene scene) => SampleRoom.Build("Devices", room =>
    {
        var view = room.Middle.Add<View>();
        room.AddButton("Controller", view.SwitchController);
        room.AddButton("Camera", view.SwitchCamera);
        room.AddButton("Speak", () => Speak(room));
    });

    private static void Speak(SampleRoom room)
    {
        // The message only reports; Speak is called in either case.
        room.Say(TextToSpeech.Instance.IsAvailable() ? "A voice speaks" : "There is no voice");
        TextToSpeech.Instance.Speak("Guten Abend. Der Mond geht heute über den Dächern auf.", "de_DE");
    }

    private sealed class View : Component
    {
        private const float PictureWidth = 320, TextHeight = 220;
        private const double SecondsBetweenTexts = 0.25;

        private readonly ARGyroCompass _compass = new();
        private SpriteText _text = null!;
        private Sprite _picture = null!;
        private ICameraFeed? _feed;
        private double _nextText;
        private bool _hasController;

        /// <summary>
        /// Flips the flag and passes on its new value; OnDestroy passes false, so the setting
        /// doesn't outlast the scene.
        /// </summary>
        public void SwitchController() => Platform.Sensors.EnableController(_hasController = !_hasController);

        public void SwitchCamera()
        {
            // This must be read before Stop, which sets _feed to null; otherwise a second press
            // would start the camera again instead of leaving it off.
            var wasOn = _feed != null;
            Stop();
            _picture.SetTexture(null, true);
            // It stays hidden until OnUpdate gets the first frame of a new feed.
            _picture.SceneObject.Active = false;
            if (!wasOn && CameraFeedFactory.DeviceName is { } name)
                _feed = CameraFeedFactory.Create(name, 1280, 720);
            // Covers both no feed and one that fails to play, so the next press tries to start
            // again.
            if (_feed?.Play() != true)
                _feed = null;
        }

        protected override void OnCreate()
        {
            _text = SceneObject.AddText("found", "", before: text =>
                (text.Anchor, text.DesignSize, text.Multiline) = ([BOTH_SIDE, MAX_SIDE], new(0, TextHeight), true));
            _picture = SceneObject.AddFilling<Sprite>("live picture", picture =>
                (picture.Material, picture.Anchor, picture.BorderMax) =
                    (Resources.Load<Material>("Materials/Interface/picture"), [MIN_SIDE, MAX_SIDE], new(0, TextHeight)));
            (_picture.UvSize, _picture.UvWidth, _picture.UvHeight) = (new(1), 1, 1);
            _picture.SceneObject.Active = false;
            _compass.Start();
        }

        protected override void OnUpdate()
        {
            _compass.Update(0, 51.5, 0, isOn: true, hasPicture: false, fieldOfView: 60);
            if (_feed is { DidUpdateThisFrame: true, Texture: { } texture })
            {
                _picture.SceneObject.Active = true;
                // Keeps the camera's proportions: 1280 x 720 becomes 320 x 180.
                _picture.DesignSize = new(PictureWidth, PictureWidth * texture.Height / texture.Width);
                _picture.SetTexture(texture, true);
            }

            // Only the text waits; the compass and the picture above are handled in every frame.
            if (Clock.Real < _nextText)
                return;
            _nextText = Clock.Real + SecondsBetweenTexts;
            _text.Text = string.Join('\n', Found());
        }

        protected override void OnDestroy()
        {
            Stop();
            Platform.Sensors.EnableController(false);
        }

        private IEnumerable<string> Found()
        {
            var sensors = Platform.Sensors;
            yield return !sensors.IsPresent ? "No motion sensors" : sensors.IsController ? "A controller with motion sensors" : "Motion sensors of its own";
            // Without sensors the line above says so and the readings are left out.
            if (sensors.IsPresent)
            {
                yield return $"Up {sensors.Gravity:0.00} m/s²";
                yield return sensors.HasTurnRate ? $"Turning {sensors.TurnRate:0.00} rad/s" : "No gyroscope";
                yield return sensors.HasField ? $"Magnetic field {sensors.Field:0.00} gauss" : "No compass";
                yield return _compass.IsReady ? $"Its back looks to {_compass.Heading:0}°" : "No readings yet";
            }

            if (Platform.Cameras.Devices.Count == 0)
                yield return "No camera";
            foreach (var camera in Platform.Cameras.Devices)
                yield return $"{camera.Name}: {string.Join(", ", camera.Sizes.Select(size => $"{size.Width} x {size.Height}"))}";
            yield return TextToSpeech.Instance.IsAvailable() ? "A voice" : "No voice";
        }

        private void Stop()
        {
            _feed?.Stop();
            _feed = null;
        }
    }
}
