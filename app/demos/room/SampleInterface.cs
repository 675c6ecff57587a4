using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>The root of a sample. Escape takes back what is open in it, the innermost first, and then leads out of the scene.</summary>
/// <remarks>What no control takes turns and zooms the sky, where there is one.</remarks>
internal sealed class SampleInterface : BaseInterface
{
    private readonly List<Func<bool>> _backs = [];
    private Camera _overlayCamera = null!;
    private HandPace _pace;

    /// <summary>Holds the sample itself. It hides while a whole screen is open.</summary>
    public Control Home { get; private set; } = null!;

    /// <summary>Lies over lists too.</summary>
    public SceneObject Overlay { get; private set; } = null!;

    /// <summary>The way back to whoever has opened the scene. Without one Escape ends the program.</summary>
    public Action? Leave { get; set; }

    protected override SceneObject QuestionHome => Overlay;

    private static ITouchController? Viewer => SkyCoreBase.Viewer as ITouchController;

    public static SampleInterface Create()
    {
        var root = new SceneObject("BaseInterface");
        var overlay = AddCamera(root, "OverlayCamera", Layer.Named(InterfaceRoot.Overlay), InterfaceScript.OverlayOrder);
        return AddTo<SampleInterface>(root, it =>
        {
            (it._overlayCamera, it.MouseControl) = (overlay, true);
            it.Home = root.AddFilling<Control>("home");
            it.Home.SceneObject.LocalPosition = new(0, 0, InterfaceRoot.ControlsZ);
            it.Overlay = InterfaceRoot.AddOverlay(root);
        });
    }

    /// <param name="back">Takes back what is open; false when nothing is. The last one added is asked first.</param>
    public void AddBack(Func<bool> back) => _backs.Insert(0, back);

    public override void OnBegin(Vector2 pos)
    {
        base.OnBegin(pos);
        _pace.Begin();
        Viewer?.TouchBegin(pos);
    }

    public override void OnMove(Vector2 pos, Vector2 deltaPos)
    {
        base.OnMove(pos, deltaPos);
        _pace.Move(deltaPos);
        Viewer?.TouchMove(pos, deltaPos);
    }

    public override void OnMove2(Vector2[] pos, Vector2[] deltaPos)
    {
        base.OnMove2(pos, deltaPos);
        Viewer?.TouchZoom(pos, deltaPos);
        Viewer?.TouchMove2(pos, deltaPos);
    }

    public override void OnSlide(Vector2 pos, Vector2 deltaPos, float deltaTime)
    {
        base.OnSlide(pos, deltaPos, deltaTime);
        Viewer?.TouchSlide(pos, _pace.Or(deltaPos), deltaTime);
    }

    public override void OnEnd()
    {
        base.OnEnd();
        Viewer?.TouchEnd();
    }

    public override void OnClick(Vector2 pos)
    {
        base.OnClick(pos);
        ServiceInitializer.Instance<ISelector>()?.Selection?.OnClick(pos.X, pos.Y);
    }

    public override void OnWheel(float wheel) => Viewer?.TouchWheel(wheel);

    protected override void OnCreate()
    {
        base.OnCreate();
        HardwareInputManager.BackPressed += GoBack;
    }

    protected override void OnUpdate()
    {
        _overlayCamera.HalfHeight = Screen.Height / 2f;
        base.OnUpdate();
    }

    protected override void OnDestroy()
    {
        HardwareInputManager.BackPressed -= GoBack;
        base.OnDestroy();
    }

    private void GoBack()
    {
        foreach (var back in _backs)
            if (back())
                return;
        if (Leave != null)
            Leave();
        else
            AskToQuit();
    }
}
