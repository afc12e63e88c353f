namespace Plovent.Implementation;

/// <summary>A data record is bad or missing.</summary>
public class DataException : Exception
{
    public DataException(string message) : base(message) { }

    public DataException(string message, Exception innerException) : base(message, innerException) { }
}

public class DataNotFoundException(string message) : DataException(message);

/// <summary>A modifier formula cannot be read.</summary>
public class InvalidFormulaException : DataException
{
    public InvalidFormulaException(string message) : base(message) { }

    public InvalidFormulaException(string message, Exception innerException) : base(message, innerException) { }
}
