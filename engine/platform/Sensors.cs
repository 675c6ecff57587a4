using System.Numerics;

namespace Ostrel;

/// <summary>How the machine, or a controller in the user's hand, is held and turned. Axes: x right, y up along the screen, z towards the user.</summary>
/// <remarks>The machine's own sensors come before a controller's. They are looked for at the first question, and when a device comes or goes.</remarks>
public sealed class Sensors
{
    private MotionSource? _source;
    private bool _wasTried;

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

    /// <summary>Seconds; grows with each reading.</summary>
    public double Time => Source?.Time ?? 0;

    private MotionSource? Source
    {
        get
        {
            if (!_wasTried && Platform.IsOnDesktop)
                Open();
            return _source;
        }
    }

    /// <summary>A controller feels only while somebody looks through it.</summary>
    public void EnableController(bool on) => (_source as ControllerMotion)?.Enable(on);

    /// <summary>A device has come or gone.</summary>
    internal void Refresh()
    {
        if (!_wasTried || (_source is { IsAlive: true } and not ControllerMotion))
            return;
        var (wasPresent, wasAlive) = (_source != null, _source?.IsAlive == true);
        if (wasAlive)
            return;
        Close();
        Open();
        if (wasPresent || _source != null)
            Changed?.Invoke();
    }

    internal void Close()
    {
        _source?.Dispose();
        (_source, _wasTried) = (null, false);
    }

    internal void Clear()
    {
        Close();
        Changed = null;
        KernelMotion.Root = KernelMotion.UsualRoot;
    }

    private void Open()
    {
        _wasTried = true;
        _source = (MotionSource?)WindowMotion.Find() ?? (MotionSource?)KernelMotion.Find() ?? ControllerMotion.Find();
    }
}
