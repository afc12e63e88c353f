namespace Plovent.Zubrak;

/// <summary>A fault around the sending of events.</summary>
public class ZubrakException : Exception
{
    public ZubrakException() { }
    public ZubrakException(string message) : base(message) { }
    public ZubrakException(string message, Exception inner) : base(message, inner) { }
}

public class ZubrakNotImplementedException : ZubrakException
{
    public ZubrakNotImplementedException() { }
    public ZubrakNotImplementedException(string message) : base(message) { }
    public ZubrakNotImplementedException(string message, Exception inner) : base(message, inner) { }
}

public class ZubrakInvalidEventException : ZubrakException
{
    public ZubrakInvalidEventException() { }
    public ZubrakInvalidEventException(string message) : base(message) { }
    public ZubrakInvalidEventException(string message, Exception inner) : base(message, inner) { }
}

public class ZubrakEventsMissingException : ZubrakException
{
    public ZubrakEventsMissingException() { }
    public ZubrakEventsMissingException(string message) : base(message) { }
    public ZubrakEventsMissingException(string message, Exception inner) : base(message, inner) { }
}
