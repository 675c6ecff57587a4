using System.Numerics;
using SDL;

namespace Ostrel;

/// <summary>How the machine, or a controller in the user's hand, is held and turned. Axes: x right, y up along the screen, z towards the user.</summary>
/// <remarks>The machine's own sensors come before a controller's. They are looked for at the first question, and when a device comes or goes.</remarks>
public sealed class Sensors
{
    private MotionSource? _source;
    private bool _wasTried;

    // Counts the looks at the kernel's files: an answer that comes after the next one began is late.
    private int _look;

    internal Sensors() { }

    /// <summary>Sensors are there, or gone.</summary>
    public event Action? Changed;

    /// <summary>Enough is there to tell the attitude.</summary>
    public bool IsPresent => Source != null;

    /// <summary>What is held is a controller: it doesn't move the screen, nor a camera.</summary>
    public bool IsController => Source is ControllerMotion;
    public bool HasTurnRate => Source is { HasTurnRate: true };
    public bool HasField => Source is { HasField: true };

    /// <summary>What is felt at rest, upwards, in m/s²; zero without a sensor.</summary>
    public Vector3 Gravity => Source?.Gravity ?? default;

    /// <summary>Radians a second about each axis; zero without a sensor.</summary>
    public Vector3 TurnRate => Source?.TurnRate ?? default;

    /// <summary>The Earth's magnetic field in gauss; zero without a sensor.</summary>
    public Vector3 Field => Source?.Field ?? default;

    /// <summary>Grows with each reading; 0 before the first.</summary>
    public double Time => Source?.Time ?? 0;

    private MotionSource? Source
    {
        get
        {
            if (!_wasTried && Platform.IsOnDesktop)
                Look();
            return _source;
        }
    }

    /// <summary>A controller feels only while somebody looks through it.</summary>
    public void EnableController(bool on) => (_source as ControllerMotion)?.Enable(on);

    /// <summary>Looks for the machine's own sensors, then for a controller. Some sensors take their time to answer: they are asked on a worker.</summary>
    internal void Look()
    {
        Close();
        _wasTried = true;
        if (WindowMotion.Find() is { } own)
        {
            Take(own);
            return;
        }

        var look = ++_look;
        Task.Run(() =>
        {
            var found = KernelMotion.Find();
            Engine.MainThread.Post(_ =>
            {
                if (look == _look)
                    Take((MotionSource?)found ?? ControllerMotion.Find());
                else
                    found?.Dispose();
            }, null);
        });
    }

    /// <summary>A controller was plugged in or pulled out.</summary>
    internal void FollowControllers()
    {
        if (_wasTried && _source is not { IsAlive: true })
            Take(ControllerMotion.Find());
    }

    /// <summary>A controller has felt something.</summary>
    internal void Read(in SDL_GamepadSensorEvent felt) => (_source as ControllerMotion)?.Read(felt);

    /// <summary>One of them doesn't answer any more: after a sleep of the machine it may stand elsewhere.</summary>
    internal void Lose(object source)
    {
        if (source != _source)
            return;
        Look();
        Changed?.Invoke();
    }

    internal void Clear()
    {
        Close();
        (_wasTried, Changed) = (false, null);
        KernelMotion.Root = KernelMotion.UsualRoot;
    }

    private void Take(MotionSource? source)
    {
        var isNews = source != null || _source != null;
        _source?.Dispose();
        _source = source;
        if (isNews)
            Changed?.Invoke();
    }

    private void Close()
    {
        _look++;
        _source?.Dispose();
        _source = null;
    }
}
