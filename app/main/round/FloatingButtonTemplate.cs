/*
 * Builds the template of the round button: two looks of the disc, then six faces as inactive
 * children, then the FloatingButton that gets them. AddDisc lays the shapes of one look, AddFace
 * makes a child with its morphing sheet, and AddSheet sets up a sprite whose texture name follows
 * from its own name.
 */
namespace Ostrel.NoctovaPro;

/// <summary>The round button with its six faces, which are played from the sheets "round-...".</summary>
internal static class FloatingButtonTemplate
{
    private const float Size = 72;
    private const float Margin = 8;
    private const float FaceSize = 40;
    /// <summary>
    /// Matches the sheet's size in AddSheet: 160 by 80 holds 4 columns and 2 rows of 40, which
    /// makes 8 frames.
    /// </summary>
    private const int Frames = 8;

    [Resource("Templates/MainScreen/FloatingButton")]
    private static void Build(SceneObject root)
    {
        AddDisc(root.AddFilling<Control>("normal").SceneObject, null);
        AddDisc(root.AddFilling<Control>("pressed").SceneObject, "ButtonPressedColor");
        // Has to run before the faces are added, or they would be moved to z = 1 as well.
        foreach (var look in root.Children)
            look.LocalPosition = new(0, 0, 1);
        var faces = new Dictionary<FLBState, FLBStateController>
        {
            [FLBState.Compass] = AddFace<RotateMorphingStateController>(root, "compass",
                its => its.CompassBezelMorphingAnimation = AddSheet(its.SceneObject, "bezel")),
            [FLBState.Keyboard] = AddFace<MorphingStateController>(root, "keyboard"),
            [FLBState.ViewInSky] = AddFace<MorphingStateController>(root, "view-in-sky"),
            [FLBState.Share] = AddFace<MorphingStateController>(root, "share"),
            [FLBState.AR] = AddFace<BlinkMorphingStateController>(root, "camera-view",
                its => its.BlinkAnimation = AddSheet(its.SceneObject, "blink", sheet => (sheet.Time, sheet.LoopDelay) = (0.8f, 10))),
            [FLBState.Sky] = AddFace<MorphingStateController>(root, "sky"),
        };
        // FloatingButton.OnCreate logs an error when it finds no faces, so they are handed over in
        // the initializer.
        root.Add<FloatingButton>(button =>
        {
            (button.DesignSize, button.MouseControl) = (new(Size), true);
            foreach (var (state, face) in faces)
                button.FlbStateControllers[state] = face;
        });
    }

    private static void AddDisc(SceneObject look, string? color)
    {
        // The border comes to 8 - 14 = -6, so the shadow reaches 6 past the button's bounds, while
        // the other shapes stay 8 inside them.
        look.AddShape("shadow", "shadow", "ShadowColor", shadow => (shadow.BorderMin, shadow.BorderMax) = (new(Margin - 14), new(Margin - 14)));
        // A null colour leaves its shape out: the normal look has no light, the pressed one has
        // it.
        foreach (var (name, shape, its) in new[] { ("surface", "round-28", "PanelColor"), ("light", "round-28", color), ("frame", "frame-28", "FrameColor") })
            if (its != null)
                look.AddShape(name, shape, its, part => (part.BorderMin, part.BorderMax) = (new(Margin), new(Margin)));
    }

    private static T AddFace<T>(SceneObject root, string name, Action<T>? before = null) where T : MorphingStateController, new()
    {
        var home = new SceneObject(name, root);
        // MorphingStateController.OnCreate reads the sheet's Frames, so the sheet has to be set by
        // then.
        var face = home.Add<T>(its => (its.Anchor, its.MorphingAnimation) = ([AnchorRule.BOTH_SIDE, AnchorRule.BOTH_SIDE], AddSheet(home, name)));
        before?.Invoke(face);
        // SetStateImmediately or SetState of the button wakes the face that is wanted.
        home.Active = false;
        return face;
    }

    private static AnimatedSprite AddSheet(SceneObject home, string name, Action<AnimatedSprite>? before = null) =>
        new SceneObject(name, home).Add<AnimatedSprite>(sheet =>
    {
        (sheet.Material, sheet.TextureFolder, sheet.TextureName) =
            (Resources.Load<Material>("Materials/Interface/picture"), "Textures/Interface", "round-" + name);
        (sheet.UvSize, sheet.UvWidth, sheet.UvHeight) = (new(FaceSize * 4, FaceSize * 2), FaceSize, FaceSize);
        (sheet.DesignSize, sheet.Frames, sheet.ColorTag, sheet.RoundPixel) = (new(FaceSize), Frames, "AccentColor", true);
        before?.Invoke(sheet);
    });
}
