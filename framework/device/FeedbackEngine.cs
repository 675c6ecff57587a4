namespace Ostrel;

/// <summary>A short confirmation that is felt, on a device that can.</summary>
public static class FeedbackEngine
{
    public static void Prepare() { }
    public static void Feedback() => Vibrate();
    public static void Vibrate() => Platform.Vibrate();
}
