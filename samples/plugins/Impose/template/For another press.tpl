*PageSize=B0
