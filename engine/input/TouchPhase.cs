/*
 * Lists a finger's states in an order that matters: Touch.IsDown takes all before Ended as down.
 */
namespace Ostrel;

public enum TouchPhase { Began, Moved, Stationary, Ended, Canceled }
