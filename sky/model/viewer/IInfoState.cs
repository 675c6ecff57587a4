namespace Ostrel.Sky;

/// <summary>The flight to one object during which all others fade.</summary>
public interface IInfoState
{
    /// <summary>How much is drawn of what is neither a body nor a star.</summary>
    float Fade { get; set; }

    /// <summary>How much of an object's kind is drawn.</summary>
    float FadeOf(SkyObject? obj);
    bool IsInfoMode { get; set; }
    SkyObject? SkyObject { get; set; }
    SkyObject? PrevSkyObject { get; set; }

    /// <summary>0 to 1.</summary>
    float FlyProgress { get; set; }
    bool IsAnimating { get; set; }

    /// <summary>The screen's longer side by its shorter one, with a margin.</summary>
    float ScreenGap { get; }
    void Reset();

    /// <summary>How much of an object is drawn.</summary>
    float AnimationAlpha(SkyObject obj, double jd);

    /// <summary>The step of a fade from a frame's time; 1 where a fade shall be over at once.</summary>
    float AnimationSpeed(float speed);
}
