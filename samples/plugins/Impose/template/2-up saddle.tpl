QZImpLayout=2-up
QZImpBinding=3
*PageSize=A3
*QZPCMID=12
