/*
 * Numbers are written out, so a member put between others shifts none of them; the next free one
 * is 13.
 */
namespace Ostrel.NoctovaPro;

/// <summary>Where a reminder was asked for.</summary>
public enum ReminderSource
{
    TimeMachine = 0,
    TimeMachine_Figurs = 1,
    TimeMachine_Events = 2,
    AltitudeGraph = 3,
    ObjectCell = 4,
    EventCell = 5,
    Passes = 6,
    Passes_All = 7,
    EventTime = 8,
    EventTime_Moon = 9,
    EventTime_Visibility_Line = 10,
    EventTime_Visibility_Circle = 11,
    TimeMachine_Space = 12,
}
