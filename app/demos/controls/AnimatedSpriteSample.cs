/*
 * Shows a row of four sprites and the round button, with controls that drive them. Fill creates
 * the sprites from the sheet names, hooks up their messages and then starts them. The buttons act
 * on all four through ForAll, while the looping and delay choices live in local variables that the
 * switches change and the play buttons read at the time of the click.
 */
using System.Collections;
using Ostrel.NoctovaPro;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Pictures that are played frame by frame, as the faces of the round button are, and that button itself.</summary>
internal static class AnimatedSpriteSample
{
    private const float SheetSide = 40, Side = 80, Gap = 24;
    /// <summary>
    /// Equals the cells of a sheet as AddSprite describes it: four columns by two rows.
    /// </summary>
    private const int Frames = 8;

    /// <summary>
    /// Each name serves twice, as the name of the sprite's object and, after "round-", as the name
    /// of its texture. A change here needs a texture to match.
    /// </summary>
    private static readonly string[] _sheets = ["compass", "keyboard", "view-in-sky", "share"];

    [Scene("AnimatedSprite", "Pictures played frame by frame")]
    private static IEnumerator Build(Scene scene) => SampleRoom.Build("AnimatedSprite", Fill);

    private static void Fill(SampleRoom room)
    {
        // Shared by the lambdas below, so a switch that is turned now counts for the next click on
        // a play button.
        var (isLooping, startWithDelay, loopDelay) = (true, false, 1f);
        var sprites = new AnimatedSprite[_sheets.Length];
        // The last sprite has no gap after it: four times 104, less 24, makes a row 392 wide.
        var home = new SceneObject("sprites", room.Middle).Add<Control>(it =>
            (it.DesignSize, it.BorderMin) = (new((sprites.Length * (Side + Gap)) - Gap, Side), new(0, 2 * Side)));
        for (var i = 0; i < sprites.Length; i++)
            sprites[i] = AddSprite(home.SceneObject, i);
        // Each pass has a variable of its own, so the message names the sprite that finished and
        // not the last one.
        foreach (var sprite in sprites)
            sprite.AnimationFinished = () => room.Say("ANIMATION FINISHED " + sprite.SceneObject.Name);
        var round = TemplateParts.Create<FloatingButton>("Templates/MainScreen/FloatingButton", room.Middle, it =>
            (it.BorderMax, it.SceneObject.LocalPosition) = (new(0, 2 * Side), new(0, 0, -10)))!;
        round.OnButtonClick = _ => room.Say("FLB click");
        round.StateChanged += () => room.Say("FLB finish");

        room.AddButton("FORWARD", () => ForAll(sprite => sprite.Play(true, isLooping, startWithDelay)));
        room.AddButton("BACKWARD", () => ForAll(sprite => sprite.Play(false, isLooping, startWithDelay)));
        // Resume takes only a direction; the looping and delay choices aren't passed again.
        room.AddButton("RESUME FORWARD", () => ForAll(static sprite => sprite.Resume(true)));
        room.AddButton("RESUME BACKWARD", () => ForAll(static sprite => sprite.Resume(false)));
        room.AddButton("PAUSE", () => ForAll(static sprite => sprite.Pause()));
        room.AddButton("FIRST FRAME", () => ForAll(static sprite => sprite.Frame = 0));
        room.AddButton("LAST FRAME", () => ForAll(static sprite => sprite.Frame = sprite.Frames));
        room.AddButton("FLB to Compass", () => round.SetState(FLBState.Compass));
        room.AddButton("FLB to Keyboard", () => round.SetState(FLBState.Keyboard));
        room.AddButton("FLB to Location", () => round.SetState(FLBState.ViewInSky));
        room.AddButton("FLB to Share", () => round.SetState(FLBState.Share));
        // Changes the sprites at once and also the variable; without the latter, the next play
        // would bring the old choice back.
        room.AddSwitch("Loop", isLooping, isOn => ForAll(sprite => sprite.IsLooping = isLooping = isOn));
        // Only stored, since the delay is handed over when playing starts.
        room.AddSwitch("Start late", startWithDelay, isOn => startWithDelay = isOn);
        room.AddSwitch("Long pauses", false, isOn => ForAll(sprite => sprite.LoopDelay = loopDelay = isOn ? 3 : 1));
        // Gives the sprites the delay that the switch stands for while it is off; it has to be set
        // before they start.
        ForAll(sprite => sprite.LoopDelay = loopDelay);
        ForAll(sprite => sprite.Play(true, isLooping, startWithDelay));

        void ForAll(Action<AnimatedSprite> act) => Array.ForEach(sprites, act);
    }

    /// <summary>
    /// The index chooses the sheet and also the place in the row: index 2 begins at 208, two widths
    /// and two gaps from the edge.
    /// </summary>
    private static AnimatedSprite AddSprite(SceneObject home, int index) => new SceneObject(_sheets[index], home).Add<AnimatedSprite>(it =>
    {
        (it.Material, it.TextureFolder, it.TextureName) =
            (Resources.Load<Material>("Materials/Interface/picture"), "Textures/Interface", "round-" + _sheets[index]);
        (it.UvSize, it.UvWidth, it.UvHeight) = (new(SheetSide * 4, SheetSide * 2), SheetSide, SheetSide);
        (it.Anchor, it.DesignSize, it.BorderMin) = ([MIN_SIDE, CENTER], new(Side), new(index * (Side + Gap), 0));
        (it.Frames, it.Time, it.ColorTag) = (Frames, 0.8f, "TextColor");
    });
}
