using System.Collections;

namespace Ostrel;

/// <summary>The root of all controls: drives input, keys and layout once a frame and gives the tree the colours of the current mode.</summary>
/// <remarks>It comes last in a frame, so that layout sees all that moved; what a drag turns is turned in the next one.</remarks>
[Order(900)]
public class BaseInterface : Control
{
    private const float Depth = 10_000;
    private const int CameraOrder = 20;

    private KeyboardFocus _focus = null!;
    private QuitQuestion? _question;

    public Camera? InterfaceCamera { get; set; }

    /// <summary>The control to which the keyboard has led; Return presses it.</summary>
    public Control? KeyboardControl => _focus?.Current;

    /// <summary>For what a key has begun and the next one shall end elsewhere.</summary>
    public void LeadKeyboardTo(Control control) => _focus.Go(control);

    /// <summary>Where the first arrow key leads on a screen that has just opened.</summary>
    public void SetKeyboardStart(Control screen, Func<Control?> first) => _focus.Start = (screen, first);

    /// <inheritdoc cref="KeyboardFocus.GoBack"/>
    public void LeadKeyboardBack(Control? screen) => _focus.GoBack(screen);

    /// <inheritdoc cref="KeyboardFocus.Forget"/>
    public void ForgetScreen(Control screen) => _focus.Forget(screen);

    /// <summary>Above all else that is open.</summary>
    protected virtual SceneObject QuestionHome => SceneObject;

    /// <summary>What something else takes of a list's lower end, in points.</summary>
    /// <param name="above">The control in which the list is being laid out.</param>
    public virtual float TakenBelow(ListControl list, Control above) => 0;

    /// <summary>Makes the root with its camera; both stand on the layer "Interface".</summary>
    public static T Create<T>() where T : BaseInterface, new() => AddTo<T>(new SceneObject("BaseInterface"));

    /// <summary>Makes an object the root, with its camera.</summary>
    public static T AddTo<T>(SceneObject root, Action<T>? before = null) where T : BaseInterface, new()
    {
        root.Layer = Layer.Named("Interface");
        var camera = AddCamera(root, "InterfaceCamera", root.Layer, CameraOrder);
        return root.Add<T>(made =>
        {
            (made.InterfaceCamera, made.Anchor) = (camera, [AnchorRule.BOTH_SIDE, AnchorRule.BOTH_SIDE]);
            before?.Invoke(made);
        });
    }

    /// <summary>A camera for a layer of the interface. The root keeps its height.</summary>
    protected static Camera AddCamera(SceneObject root, string name, Layer layer, int order) => new SceneObject(name, root).Add<Camera>(camera =>
    {
        camera.Orthographic = true;
        camera.Clear = Clear.Depth;
        camera.Order = order;
        camera.Near = -Depth;
        camera.Far = Depth;
        camera.Layers.Add(layer);
    });

    /// <summary>Restyles everything below.</summary>
    public void RefreshColors() => UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);

    /// <summary>At once without a delay.</summary>
    /// <param name="delay">Seconds.</param>
    public void PerformAfterDelay(Action? action, float delay)
    {
        if (action == null)
            return;
        if (delay <= 0)
            action();
        else
            Run(Later());

        IEnumerator Later()
        {
            yield return Wait.Seconds(delay);
            action();
        }
    }

    /// <summary>Escape has nothing to lead back from: it asks, and once more it ends the program.</summary>
    protected void AskToQuit()
    {
        if (_question == null)
        {
            _question = QuitQuestion.Create(QuestionHome);
            UIUtils.ChangeStyleRecursively(_question.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        }

        _question.Press(HardwareInputManager.BackBegan);
    }

    protected void ForgetQuitting() => _question?.SetActive(false);

    protected override void OnCreate()
    {
        base.OnCreate();
        Styles.Instance.FontSizeModifier = FontSizeAccessibility.Modifier;
        Styles.Instance.OnModeChanged += FollowMode;
        _focus = new KeyboardFocus(SceneObject);
    }

    protected override void OnStart() => RefreshColors();

    private void FollowMode()
    {
        // A photo has a look of its own.
        if (!SkyScreen.IsUsed)
            RefreshColors();
    }

    protected override void OnUpdate()
    {
        if (InterfaceCamera.IsAlive())
            InterfaceCamera!.HalfHeight = Screen.Height / 2f;
        MouseManager.Update();
        if (!HardwareInputManager.Update())
            AskToQuit();
        _focus.Update();
        Layout(null);
        _focus.Follow();
    }

    protected override void OnDestroy()
    {
        Styles.Instance.OnModeChanged -= FollowMode;
        _focus.Dispose();
    }
}
