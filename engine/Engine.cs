using Silk.NET.OpenGL;

namespace Ostrel;

/// <summary>The program's one loop. <see cref="Step"/> is a whole frame, with or without a window.</summary>
public static class Engine
{
    internal static readonly Color Night = new(0.02f, 0.05f, 0.16f);
    private static readonly List<Action> Resets = [];

    /// <summary>A hook or routine threw: path of its object, and what it threw.</summary>
    public static event Action<string, Exception>? Failed;

    /// <summary>Post to it from any thread; "async" methods of the main thread come back here.</summary>
    public static SynchronizationContext MainThread { get; } = new MainThreadContext();

    /// <summary>Says how a class with static state is emptied between tests. The last one registered is the first to be called.</summary>
    public static void OnReset(Action clear) => Resets.Add(clear);

    public static void Run()
    {
        SynchronizationContext.SetSynchronizationContext(MainThread);
        using var window = new NativeWindow("Tavoro", 1280, 800, offScreen: false);
        while (NativeWindow.ReadEvents())
        {
            Step(1 / 60.0);
            Draw(window.Gl);
            window.Show();
            Thread.Sleep(1000 / 60);
        }
    }

    /// <summary>One frame that lasts the given seconds.</summary>
    public static void Step(double seconds)
    {
        Clock.Advance(seconds);

        PostedActions.Run();
        Scenes.Advance();

        FrameHooks.Start();
        FrameHooks.Update();

        Routines.Advance(endOfFrame: false);

        FrameHooks.Start();
        FrameHooks.LateUpdate();

        FrameHooks.Start();
        Rendering.DrawFrame();

        Routines.Advance(endOfFrame: true);
    }

    internal static void Draw(GL gl)
    {
        gl.ClearColor(Night.R, Night.G, Night.B, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit);
    }

    internal static void Report(Component component, Exception e) => Report($"{component.SceneObject.Path} ({component.GetType().Name})", e);

    internal static void Report(string path, Exception e)
    {
        Console.Error.WriteLine($"{path}: {e}");
        Failed?.Invoke(path, e);
    }

    /// <summary>Ends all objects and empties all static state.</summary>
    internal static void Reset()
    {
        Scenes.Clear();
        for (var i = Resets.Count - 1; i >= 0; i--)
            Resets[i]();
        Failed = null;
    }
}
